#pragma once
#include <cstdint>
#include <string>

/// The server's time, kept as its distance from the device clock. Days begin at midnight of the device's time zone.
class ServerClock {
 public:
  /// Sets the clock to the time in milliseconds that the server told just now.
  void setServerTime(int64_t ms);
  /// The server time now in milliseconds; the device time until the server told its own.
  int64_t getTime() const;
  /// Milliseconds left until a server time, negative once it is past.
  int64_t getDuringTime(int64_t ms) const { return ms - getTime(); }

  /// Last midnight in epoch seconds.
  int64_t todayZeroSeconds() const;
  /// True for epoch seconds of today.
  bool isToday(int64_t seconds) const;
  /// Today as "2016/05/03".
  std::string getTodayYHD() const;

 private:
  int64_t deltaTime_ = 0;
};
