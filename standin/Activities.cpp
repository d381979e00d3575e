/*
 * Tells a player how his activities stand, lights red points, counts days in UTC+8 and hands out
 * award lists. Functions are registered by activity or place through activityStatus and redPoint.
 * A new Activities asks the registered status functions for its first values; the change handler
 * asks them again, compares with what was last told and pushes just the differences.
 */
#include "standin/Activities.h"

#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kZone = 8 * 3600000, kDay = 86400000;

// A static inside a function exists from its first use, so registrations made during static
// initialisation find the map ready in whatever order they run.
std::map<std::string, int64_t (*)(Player&)>& followed() {
  static std::map<std::string, int64_t (*)(Player&)> all;
  return all;
}

std::map<Calls, bool (*)(Player&)>& callers() {
  static std::map<Calls, bool (*)(Player&)> all;
  return all;
}
}  // namespace

Activities::Activities(Player& me)
    : status{{"dayBuyStatus", 0}, {"kaiFuTotalRecharge", 0}, {"rechargeRank", 3},      {"consumeRank", 3},
             {"cdkeyStatus", 1},  {"extraActStatus", 0},     {"discountShopStatus", 1}} {
  for (auto& [activity, now] : followed()) status.set(activity, now(me));
}

void activityStatus(const std::string& activity, int64_t (*status)(Player& me)) { followed()[activity] = status; }

void redPoint(Calls place, bool (*waits)(Player& me)) { callers()[place] = waits; }

int64_t dayOf(int64_t time) { return (time + kZone) / kDay; }
int64_t dayNow() { return dayOf(deviceTime()); }
// Day 0 gives (0 + 3) % 7 + 1 = 4, Thursday.
int64_t weekday() { return (dayNow() + 3) % 7 + 1; }  // 1970 began on a Thursday
int64_t byNow(int64_t ofDay) { return ofDay * ((deviceTime() + kZone) % kDay) / kDay; }
int64_t daysHere(const Player& me) { return dayNow() - dayOf(me.user["createDttm"].num()) + 1; }
// On his first day this is the midnight five days on, on his fifth the coming one, as 5 - 4 % 5 =
// 1.
int64_t roundEnd(const Player& me) { return (dayNow() + kRoundDays - (daysHere(me) - 1) % kRoundDays) * kDay - kZone; }

Value awardItems(int64_t packId) {
  Value items = Value::list();
  for (auto& drop : tables.takeDrokPack(packId)) items.push({{"itemId", drop["dropentId"]}, {"itemNum", drop["minValue"]}});
  return items;
}

void gainAll(Player& me, const Value& itemList) {
  for (auto& item : itemList.items()) me.gain(item["itemId"], item["itemNum"].num());
}

static const Area activities([] {
  on("GetActivityStatus", [](Player& me, const Value&) { return me.of<Activities>().status; });
  on("GetRedDotList", [](Player& me, const Value&) {
    Value flags = Value::list();
    for (auto& [place, waits] : callers())
      if (waits(me)) flags.push(int64_t(place));
    return Value{{"flags", flags}};
  });
  atChange([](Player& me) {
    auto& told = me.of<Activities>().status;
    // Stays nothing until a status differs, so no empty message goes out.
    Value changed;
    for (auto& [activity, status] : followed())
      if (const auto now = status(me); !(told[activity] == now)) told.set(activity, now), changed.set(activity, now);
    if (!changed.isNothing()) me.push("GetActivityStatusRes", changed);
  });
});
