#include "OwnTime.h"

#include <algorithm>

#include "engine/Clock.h"

namespace {
constexpr int64_t kMinute = 60000, kDay = 86400000;
constexpr char kRecord[] = "time";
}  // namespace

void OwnTime::restore(const Store::Records& records) {
  int64_t added = 0;
  for (auto& [name, record] : records) {
    if (name == kRecord) added = record["added"].num(), latest_ = std::max(latest_, record["latest"].num());
    if (name.ends_with(" Calendar")) latest_ = std::max(latest_, record["midnight"].num() - kDay);  // all that an older game tells
  }
  add(std::max((added + kDay / 2) / kDay * kDay, latest_ - deviceTime()));
}

/// The time is kept to the minute, or something would have to be written down all the while.
Store::Records OwnTime::records() const { return {{kRecord, {{"added", added_}, {"latest", latest_ / kMinute * kMinute}}}}; }

bool OwnTime::follow() {
  const bool back = deviceTime() < latest_;
  if (back) add(latest_ - deviceTime());
  latest_ = deviceTime();
  return back;
}

void OwnTime::add(int64_t ms) {
  added_ += ms;
  forwardClock(ms);
}
