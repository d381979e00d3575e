/*
 * Tells the server time without a clock that runs: one stored offset is added to the device clock
 * at each reading, and the day functions start from such a reading.
 */
#include "game/Tools/ServerClock.h"

#include <ctime>

#include "engine/Clock.h"
#include "game/Tools/TimeTexts.h"

// Told 5000 at device time 1000, it keeps 4000; at device time 1250 `getTime` gives 5250.
void ServerClock::setServerTime(int64_t ms) { deltaTime_ = ms - deviceTime(); }
int64_t ServerClock::getTime() const { return deltaTime_ + deviceTime(); }

int64_t ServerClock::todayZeroSeconds() const {
  const time_t now = getTime() / 1000;
  tm day{};
  localtime_r(&now, &day);
  day.tm_hour = day.tm_min = day.tm_sec = 0;
  day.tm_isdst = -1;  // midnight may lie on the other side of a clock change
  return mktime(&day);
}

bool ServerClock::isToday(int64_t seconds) const {
  const int64_t midnight = todayZeroSeconds();
  return seconds >= midnight && seconds < midnight + 86400;
}

std::string ServerClock::getTodayYHD() const { return TimeTexts::date("%Y/%m/%d", getTime() / 1000); }
