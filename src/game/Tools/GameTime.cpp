/*
 * Adds eight hours to the time and then splits it with plain UTC arithmetic, so the time zone of
 * the device plays no part; midnight() takes the eight hours off again.
 */
#include "game/Tools/GameTime.h"

#include <chrono>
#include <cstdio>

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

std::string GameTime::date() const {
  const std::chrono::year_month_day date{std::chrono::sys_days{std::chrono::days{day}}};
  char text[16];
  std::snprintf(text, sizeof text, "%04d/%02u/%02u", int(date.year()), unsigned(date.month()), unsigned(date.day()));
  return text;
}

// Day 0 ends at (86400 - 28800) * 1000 = 57600000.
int64_t GameTime::midnight() const { return ((day + 1) * kDay - kZone) * 1000; }
