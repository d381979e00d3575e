#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// The sound of an MP3 file at a full path, as SoundConverter gives it; empty for any other file, whatever its name says. Of a long one
/// only the first `most` seconds. For what others have recorded: may run beside the main thread.
std::vector<int16_t> readClip(const std::string& path, double most);
