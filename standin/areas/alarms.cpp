// What the clock tells.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kDay = 86400000;

/// Stamina is offered by the time alone, told at noon and at six in the evening in China.
void tellTime(Player& me) {
  constexpr int64_t kZone = 8 * 3600000, kNoon = kDay / 2, kEvening = kDay * 3 / 4;
  const int64_t now = (deviceTime() + kZone) % kDay;
  const int64_t next = now < kNoon ? kNoon : now < kEvening ? kEvening : kDay + kNoon;
  me.later(next - now, [](Player& me) {
    me.push("TimeMsg", {{"curTime", deviceTime() / kSecond * kSecond}});
    tellTime(me);
  }, "time");
}

const Area alarms([] { atLogin(tellTime); });
}  // namespace
