/*
 * Tells the date and a steady time; a held value replaces both, while an `AsOf` changes the date
 * alone.
 */
#include "engine/Clock.h"

#include <chrono>
#include <utility>

namespace {
int64_t held = -1, ahead = 0;
thread_local int64_t asOf = -1;

template <class Clock> auto since() { return Clock::now().time_since_epoch(); }
}  // namespace

int64_t deviceTime() {
  if (asOf >= 0) return asOf;
  // Forwarding counts on a held clock too: held at 5000 and forwarded by 200, the date is 5200 and
  // `steadySeconds` stays 5.
  return ahead + (held >= 0 ? held : std::chrono::floor<std::chrono::milliseconds>(since<std::chrono::system_clock>()).count());
}

double steadySeconds() { return held >= 0 ? double(held) / 1000 : std::chrono::duration<double>(since<std::chrono::steady_clock>()).count(); }

AsOf::AsOf(int64_t ms) : before_(std::exchange(asOf, ms)) {}
AsOf::~AsOf() { asOf = before_; }

void forwardClock(int64_t ms) { ahead += ms; }
void holdClock(int64_t ms) { held = ms; }
void releaseClock() { held = -1, ahead = 0; }
