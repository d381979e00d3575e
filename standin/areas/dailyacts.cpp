// What each day brings: tasks and their chests, the calendar, stamina at meals, the pack of the day, gift codes, and the tasks of the
// first seven days, of which this is the third.
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kHour = 3600000, kDay = 24 * kHour, kToday = 3;

/// In the game's own calendar.
int64_t hourNow() { return (deviceTime() + 8 * kHour) / kHour % 24; }
int64_t at(int64_t day, int64_t hour) { return (dayNow() + day) * kDay + (hour - 8) * kHour; }

struct Daily {
  std::map<int64_t, int64_t> done{{3, 2}, {4, 2}, {6, 1}, {7, 2}, {10, 1}, {11, 1}};  // tasks by how often: 55 points
  std::set<int64_t> chests{1};
  int64_t ateOn = 0, boughtOn = 0;  // a meal's number, a day
  std::set<std::string> codes;
  std::set<int64_t> can, had;  // tasks of the first days
  KEPT(done, chests, ateOn, boughtOn, codes, can, had)

  Daily() {
    for (Row task : tables.takeConfig("config/Data/main/sevendayaward")) {
      const int64_t id = task.num("id"), day = task.num("dayCount"), kind = task.num("checkType");
      if (day > kToday || kind == 102 || kind == 103) continue;
      if (day == 1) had.insert(id);
      else if (kind == 101 || id % 2 == 0) can.insert(id);
    }
  }
  int64_t points() const {
    int64_t sum = 0;
    for (auto& [id, num] : done) sum += num * tables.takeConfig("config/Data/main/DailyActivity", id).num("point");
    return sum;
  }
};

/// Noon and evening are two meals a day; 0 between them.
int64_t mealNow() {
  const int64_t hour = hourNow();
  return hour == 12 || hour == 13 ? 2 * dayNow() : hour == 18 || hour == 19 ? 2 * dayNow() + 1 : 0;
}

Value idsOf(const std::set<int64_t>& ids) { return Value::list({ids.begin(), ids.end()}); }

void firstDay(Player& me, int64_t id) {
  auto& mine = me.of<Daily>();
  const Row task = tables.takeConfig("config/Data/main/sevendayaward", id);
  if (!task || task.num("dayCount") > kToday || mine.had.contains(id)) throw Refusal(1000);
  if (task.num("checkType") == 103) me.pay(ent::yuanbao, task.num("checkNum"));
  else if (!mine.can.contains(id)) throw Refusal(1000);
  me.open(task.num("dropEntId"));
  mine.had.insert(id);
  mine.can.erase(id);
  if (mine.can.empty()) setActivity(me, "sevenDayActivity", 1);
}

const Area dailyActs([] {
  on("GetDailyActivityView", [](Player& me, const Value&) {
    const auto& mine = me.of<Daily>();
    Value numbers, chests;
    for (auto& [id, num] : mine.done) numbers.push(Value{{"activityId", id}, {"num", num}});
    for (int64_t chest = 1; chest <= 4; chest++) chests.push(Value{{"awardId", chest}, {"isGain", mine.chests.contains(chest)}});
    return Value{{"numberList", numbers}, {"awardList", chests}};
  });
  on("GetDailyActAward", [](Player& me, const Value& ask) {
    auto& mine = me.of<Daily>();
    const Row award = tables.takeConfig("config/Data/main/PointAward", ask["awardId"].num());
    if (!award || mine.points() < award.num("point") || !mine.chests.insert(ask["awardId"].num()).second) throw Refusal(1000);
    me.open(award.num("dropEntId"));
  });

  on("GetExtraActivityView", [](Player&, const Value&) {
    const auto act = [](int64_t type, int64_t day, int64_t from, int64_t to) {
      return Value{{"actId", 100 + type}, {"actType", type}, {"startDttm", at(day, from)}, {"endDttm", at(day, to)}};
    };
    return Value{{"actList", Value::list({act(1, 0, 10, 22), act(2, 0, 12, 14), act(3, 1, 10, 22), act(4, 2, 19, 21)})}};
  });

  on("GetHpAwardView", [](Player& me, const Value&) { return Value{{"canGain", !mealNow() || me.of<Daily>().ateOn != mealNow()}}; });
  on("GainHpAward", [](Player& me, const Value&) {
    auto& ate = me.of<Daily>().ateOn;
    if (!mealNow() || ate == mealNow()) throw Refusal(1000);
    ate = mealNow();
    me.gain("hpPoint", 60);
    me.of<Activities>().status.set("hpAwardTime", deviceTime());
  });

  on("GetDailyBuyEntId", [](Player& me, const Value&) {
    return Value{{"entId", dayNow() % 7 + 1}, {"buyTag", me.of<Daily>().boughtOn == dayNow()}};
  });
  on("BuyDailyItem", [](Player& me, const Value& ask) {
    auto& bought = me.of<Daily>().boughtOn;
    if (bought == dayNow() || ask["entId"].num() != dayNow() % 7 + 1) throw Refusal(1000);
    const Row pack = tables.takeConfig("config/Data/goods/dailybuyaward", ask["entId"].num());
    me.pay(ent::yuanbao, pack.num("cash"));
    me.open(pack.num("dropEntId"));
    me.gain(pack.num("guildItemId"));
    bought = dayNow();
  });
  on("UseCDKey", [](Player& me, const Value& ask) {
    if (ask["cdKey"].text() != "SANGUO2026") throw Refusal("兑换码不存在");
    if (!me.of<Daily>().codes.insert(ask["cdKey"].text()).second) return Value{{"result", "该兑换码已使用过"}};
    me.gain(ent::yuanbao, 100);
    return Value::table();
  });

  on("GetSevenDayAwardView", [](Player& me, const Value&) {
    return Value{{"curDay", kToday}, {"canGainList", idsOf(me.of<Daily>().can)}, {"haveGainList", idsOf(me.of<Daily>().had)}};
  });
  on("GainSevenDayActivityAward", [](Player& me, const Value& ask) { firstDay(me, ask["id"].num()); });
});
}  // namespace
