#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// A picture in memory: red, green, blue, opacity; colours already multiplied by their opacity; upper row first.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;

  /// Reads a picture file found through the search paths; nothing and a log line when it can't be read.
  static std::optional<Pixels> read(const std::string& file);
  /// Writes a PNG at a full path, colours as they stand here; false when that fails.
  bool writePng(const std::string& path) const;
};
