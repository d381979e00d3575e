#pragma once
#include <string>
#include <vector>

#include "engine/Device.h"
#include "engine/Native.h"

namespace qel::sdk {
/// A native side that follows a script, for tests and desktops: it records each call and answers from a list.
class ScriptedNative {
 public:
  /// What follows a call: that many passes of the updater later the callback is called. Without a callback the first
  /// argument is the call's own result.
  struct Answer {
    std::string call, callback;
    Native::Args arguments = {};
    int ticks = 1;
  };
  struct Call {
    std::string target, method;
    Native::Args arguments;
  };

  /// Takes the calls from now on, as a phone of that platform.
  explicit ScriptedNative(Device::Platform platform);
  ~ScriptedNative();

  /// Follows the script of a channel in a JSON file found through the search paths, in place of the last one.
  static void follow(const std::string& file, const std::string& channel);

  std::vector<Answer> answers;  // several may follow one call
  std::vector<Call> calls;      // so far
  bool keepsCalls = true;       // for tests to look at

 private:
  Device::Platform before_ = Device::platform();
};
}  // namespace qel::sdk
