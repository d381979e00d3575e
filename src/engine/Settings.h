#pragma once
#include <string>

/// The deployment settings: lines of "name = value" in one file; "#" begins a comment line.
class Settings {
 public:
  /// Reads a file over what is set; lines that are no settings are logged by number. False if there is no such file.
  static bool load(const std::string& file);
  static std::string text(const std::string& name, const std::string& fallback = "");
  static int64_t num(const std::string& name, int64_t fallback = 0);
  static void set(const std::string& name, const std::string& value);
};
