#pragma once
#include <cstdint>

/// The device's date and time in milliseconds since the epoch.
int64_t deviceTime();
/// Seconds from some start, never going back: for time-outs and frame lengths.
double steadySeconds();

/// Sets this program's date forward by that many milliseconds more than the device's.
void forwardClock(int64_t ms);

/// Stops both clocks at that many milliseconds since the epoch, for tests; they move by the next call only.
void holdClock(int64_t ms);
/// Lets both clocks run again, as the device's do.
void releaseClock();

/// While it lives, the date is another one for this thread: for what happened earlier and is worked out now.
class AsOf {
 public:
  explicit AsOf(int64_t ms);
  ~AsOf();
  AsOf(const AsOf&) = delete;

 private:
  int64_t before_;
};
