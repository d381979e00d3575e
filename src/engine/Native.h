#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// The phone's native side: what the program calls of it and what it calls back. All arguments are texts.
class Native {
 public:
  using Args = std::vector<std::string>;
  using Shell = std::function<std::optional<std::string>(const std::string& target, const std::string& method, const Args& args)>;

  /// Calls a method of the native side. Gives its answer, or nothing where there is no such method.
  static std::optional<std::string> call(const std::string& target, const std::string& method, const Args& args = {});
  /// What answers the calls: each platform brings its own, a desktop has none.
  static void setShell(Shell shell);

  /// Names a function that the native side may call; a later one of the same name takes its place.
  static void on(const std::string& name, std::function<void(const Args&)> callback);
  /// The same for one that gets a single text.
  static void onText(const std::string& name, std::function<void(const std::string&)> callback);
  /// Used by the native side, from any thread: calls the named function between two frames.
  static void notify(const std::string& name, const Args& args = {});
};
