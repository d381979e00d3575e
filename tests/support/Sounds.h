#pragma once
#include <string>

/// Makes an mp3 file of that many seconds of silence; gives its path.
std::string silence(const std::string& path, double seconds, int rate = 44100, bool mono = false);
