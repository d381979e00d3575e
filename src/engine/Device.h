#pragma once
#include <string>

/// What the program asks of the device it runs on.
class Device {
 public:
  enum class Platform { Desktop, Windows, Mac, Android, IOS };

  static Platform platform();
  /// Lets the program take another platform's paths, for tests.
  static void pretend(Platform platform);

  /// Puts a text on the clipboard; false if there is none.
  static bool copy(const std::string& text);
  /// The text on the clipboard.
  static std::string paste();
  /// Opens a web address in the system's browser, http and https only; false if it isn't one or nothing opens it.
  static bool openLink(const std::string& url);
  /// Total memory in megabytes.
  static int memorySize();
  /// True if there is a network. A machine that knows no network but itself counts, since its servers run there too.
  static bool online();
};
