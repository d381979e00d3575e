#pragma once
#include <string>
#include <vector>

/// What an archive made for a test holds.
struct ArchiveEntry {
  std::string name, content = "";
  unsigned mode = 0100644;  // of the file; 0120777 is a link
};
/// The bytes of a zip archive.
std::string archive(const std::vector<ArchiveEntry>& entries);
