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
  /// Reads the picture at a full path, on any thread; nothing when it can't be read.
  static std::optional<Pixels> readPath(const std::string& path);
  /// Writes a PNG at a full path, colours as they stand here; false when that fails.
  bool writePng(const std::string& path) const;
};
