#pragma once
#include <functional>
#include <string>

/// Passwords and tokens, kept in the system's keyring, for each home of the program (`Files::home`) apart. Without a keyring they stay
/// in memory and end with the program.
/// Nothing here waits: reading and writing the keyring goes on beside the frames.
class Credentials {
 public:
  /// Begins to read what is kept, at the start of the program. `ready` is called between frames once that is done, or
  /// after a few seconds when the keyring doesn't answer.
  static void load(std::function<void()> ready = {});
  /// The secret of that name; empty if there is none.
  static std::string get(const std::string& name);
  /// Keeps a secret; an empty one is forgotten.
  static void set(const std::string& name, const std::string& secret);
};
