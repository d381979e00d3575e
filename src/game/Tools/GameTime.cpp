#include "game/Tools/GameTime.h"

#include "game/Tools/Tools.h"

namespace {
constexpr int64_t kZone = 8 * 3600, kDay = 86400;
}

GameTime::GameTime(std::optional<int64_t> ms) {
  const int64_t seconds = (ms ? *ms : qel::Tools->getTime()) / 1000 + kZone;
  day = seconds / kDay;
  weekday = int((day + 3) % 7) + 1;  // 1970 began on a Thursday
  hour = int(seconds / 3600 % 24);
  minute = int(seconds / 60 % 60);
}

int64_t GameTime::midnight() const { return ((day + 1) * kDay - kZone) * 1000; }
