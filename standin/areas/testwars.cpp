// The wars that developers set up by hand.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
const Area testWars([] {
  on("TestGetAllCityWar", [](Player&, const Value&) {
    return Value{{"warList", Value::list({{{"cityId", 3}, {"citiName", "洛阳"}, {"status", 0}, {"userName", "赵子龙"}, {"createTime", deviceTime() - 600000}},
                                          {{"cityId", 8}, {"citiName", "襄阳"}, {"status", 1}, {"userName", "周公瑾"}, {"createTime", deviceTime() - 4200000}}})}};
  });
  on("TestGetCityWarInfo", [](Player& me, const Value& ask) {
    const auto unit = [](const Value& id, const Value& name, int group, int troop, int power) {
      return Value{{"userId", id}, {"userName", name}, {"groupId", group}, {"troopType", troop}, {"power", power}};
    };
    me.push("TestGetCityWarInfoMsg", {{"res", {{"status", 0}, {"res", {{"cityId", ask["cityId"]}, {"citiName", "洛阳"},
      {"warList", Value::list({unit(11, "赵子龙", 1, 1, 152300), unit(me.user["userId"], me.user["userName"], 1, 2, 98400), unit(12, "张文远", 2, 3, 171800)})}}}}}});
  });
});
}  // namespace
