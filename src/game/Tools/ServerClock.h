#pragma once
#include <cstdint>

/// The server's time, kept as its distance from the device clock; all in milliseconds.
class ServerClock {
 public:
  /// Sets the clock to the time that the server told just now.
  void setServerTime(int64_t ms);
  /// The server time now; the device time until the server told its own.
  int64_t getTime() const;
  /// Milliseconds left until a server time, negative once it is past.
  int64_t getDuringTime(int64_t ms) const { return ms - getTime(); }

 private:
  int64_t deltaTime_ = 0;
};
