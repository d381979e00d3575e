#include "standin/Activities.h"

#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kDay = 86400000;
}

Activities::Activities(Player& me)
    : status{{"levelAwardStatus", 1}, {"growAwardStatus", 0}, {"signStatus", !me.choice("quiet").truthy()}, {"hpAwardTime", 0}, {"dayBuyStatus", 0},
             {"warOpenStatus", 1}, {"kaiFuTotalRecharge", 0}, {"totalRecharge", 1}, {"totalConsume", 2}, {"rechargeRank", 1},
             {"consumeRank", 1}, {"cdkeyStatus", 1}, {"discountShopStatus", 1}, {"extraActStatus", 0}, {"singleRecharge", 1},
             {"singleConsume", 2}, {"rechargeCount", 1}, {"luckDraw", 2}, {"sevenDayActivity", 2}} {}

void setActivity(Player& me, const std::string& name, int64_t status) {
  auto& told = me.of<Activities>().status;
  if (told[name] == status) return;
  told.set(name, status);
  me.push("GetActivityStatusRes", {{name, status}});
}

int64_t dayNow() { return (deviceTime() + 8 * 3600000) / kDay; }
int64_t inFourDays() { return deviceTime() / kDay * kDay + 4 * kDay; }

Value awardItems(int64_t packId) {
  Value items = Value::list();
  for (auto& drop : tables.takeDrokPack(packId)) items.push({{"itemId", drop["dropentId"]}, {"itemNum", drop["minValue"]}});
  return items;
}

void gainAll(Player& me, const Value& itemList) {
  for (auto& item : itemList.items()) me.gain(item["itemId"], item["itemNum"].num());
}

static const Area activityStatus([] { on("GetActivityStatus", [](Player& me, const Value&) { return me.of<Activities>().status; }); });
