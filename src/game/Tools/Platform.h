#pragma once
#include <functional>
#include <string>

/// What the program runs on, and what the device does for it.
class Platform {
 public:
  /// True on iPhones and iPads, unless the build takes the Android paths there.
  static bool isIOSPlat();
  /// True on iPhones and iPads.
  static bool isIOSPlatNew();
  /// True on iPhones and iPads in the builds of that publisher.
  static bool isPelmoChannel();

  /// Puts a text on the clipboard, then calls `done`.
  static void copyToClipboard(const std::string& text, const std::function<void()>& done = {});
  /// Hands over the text of the phone's clipboard; "" on a desktop.
  static void takeFromClipboard(const std::function<void(const std::string&)>& callback);

  /// Ends the program after this frame.
  static void exitGame();
  static bool checkLoading(const std::string& sceneModule) { return sceneModule == "MainCity"; }
};
