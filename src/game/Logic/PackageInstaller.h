#pragma once
#include <cstdint>
#include <string>

/// The bytes that a package may take.
constexpr uint64_t kPackageRoom = uint64_t(1) << 30;

/// Adds the files of a downloaded archive to the downloads in `package`, all or none: they are unpacked aside, over a copy
/// of what is there, and the two folders change places. The archive may hold plain files below "package/" only.
/// Throws what is wrong with it, a system_error with the reason if the files can't be written; `package` is as before then. `aside` is a folder for the work,
/// `room` the bytes that the files may take. Touches nothing else, so it may run beside the main thread.
void installPackage(const std::string& archive, const std::string& package, const std::string& aside, uint64_t room = kPackageRoom);
