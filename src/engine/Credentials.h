#pragma once
#include <functional>
#include <string>

/// Passwords and tokens, kept in the system's keyring, for each home of the program (`Files::home`) apart. Without a keyring they stay
/// in memory and end with the program.
/// Nothing here waits: reading and writing the keyring goes on beside the frames.
class Credentials {
 public:
  /// Begins to read what is kept, at the start of the program.
  static void load();
  /// Calls back between frames once that is done, unless it is already. It may take long: the keyring may ask for a password of its own.
  static void whenRead(std::function<void()> callback);
  /// The secret of that name; empty if there is none.
  static std::string get(const std::string& name);
  /// Keeps a secret; an empty one is forgotten.
  static void set(const std::string& name, const std::string& secret);
};
