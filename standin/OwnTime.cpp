#include "OwnTime.h"

#include <algorithm>
#include <ctime>
#include <utility>

#include "engine/Clock.h"

namespace {
constexpr int64_t kMinute = 60000, kDay = 86400000;
constexpr char kRecord[] = "time";

/// Milliseconds from some start, also those that the device slept.
int64_t uptime() {
  const auto read = [](clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
  };
  return int64_t((steadySeconds() + read(CLOCK_BOOTTIME) - read(CLOCK_MONOTONIC)) * 1000);
}
}  // namespace

void OwnTime::restore(const Store::Records& records) {
  int64_t added = 0;
  for (auto& [name, record] : records) {
    if (name == kRecord) added = record["added"].num(), latest_ = std::max(latest_, record["latest"].num());
    if (name.ends_with(" Calendar")) latest_ = std::max(latest_, record["midnight"].num() - kDay);  // all that an older game tells
  }
  if (deviceTime() < latest_) add(std::max((added + kDay / 2) / kDay * kDay, latest_ - deviceTime()));
  latest_ = deviceTime(), seen_ = uptime();
}

/// The time is kept to the minute, or something would have to be written down all the while.
Store::Records OwnTime::records() const { return {{kRecord, {{"added", added_}, {"latest", latest_ / kMinute * kMinute}}}}; }

bool OwnTime::follow() {
  const int64_t passed = deviceTime() - latest_, gained = passed - (uptime() - std::exchange(seen_, uptime()));
  const bool forth = gained > std::max(kMinute, lost_ - kMinute);  // a smaller leap is time that went by
  const int64_t change = passed < 0 ? -passed : forth ? -std::min(gained, added_) : 0;
  if (change) add(change);
  latest_ = deviceTime();
  return change;
}

void OwnTime::add(int64_t ms) {
  added_ += ms;
  lost_ = ms > 0 ? ms : added_;
  forwardClock(ms);
}
