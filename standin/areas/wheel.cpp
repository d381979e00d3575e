// The wheel of fortune: eight prizes, a pool of ingots that all share, and who has won what.
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kPool = 4, kShare = 10, kFeed = 50, kPage = 10;  // the place that pays from the pool, a tenth of it, and what each turn adds
const std::pair<int64_t, int64_t> kPrizes[] = {{30010001, 5}, {30010007, 3}, {30010031, 1}, {0, 0}, {30010002, 2}, {30010003, 2}, {30010005, 1}, {30010006, 1}};

/// What all players share. Somebody draws every few seconds once a player has looked.
struct Wheel {
  int64_t totalCash = 128600, lastId = 0;
  std::vector<Value> records;  // the newest last
  bool turns = false;          // since this program began
  KEPT(totalCash, lastId, records)

  Value& add(const Value& who, int64_t pos, int64_t cash) {
    constexpr size_t kMost = 200;
    if (records.size() >= kMost) records.erase(records.begin());
    const auto [itemId, num] = kPrizes[pos - 1];
    return records.emplace_back(
        Value{{"id", ++lastId}, {"useId", who["userId"]}, {"userName", who["userName"]}, {"itemId", itemId}, {"num", itemId ? num : cash}});
  }
};

struct MyWheel {
  int64_t free = 1;
  std::vector<Value> records;
  KEPT(free, records)
  void renew() { free = 1; }
};

/// Up to ten records below an id, the newest first.
Value older(const std::vector<Value>& records, int64_t below) {
  Value found;
  for (auto record = records.rbegin(); record != records.rend() && found.size() < kPage; ++record)
    if ((*record)["id"].num() < below) found.push(*record);
  return found;
}

Value tell(const Value& list, const char* name, Value body) {
  if (list.size()) body.set(name, list);
  return body;
}

/// Where the wheel stops. The pool is worth a fortune and pays once in five hundred turns; the other places are alike.
int64_t turn(World& world) {
  if (world.chance(1, 500) == 1) return kPool;
  const int64_t pos = world.chance(1, 7);
  return pos < kPool ? pos : pos + 1;
}

void somebodyDraws(World& world, Wheel& wheel) {
  const int64_t pos = turn(world), cash = pos == kPool ? wheel.totalCash / kShare : 0;
  wheel.totalCash += kFeed - cash;
  wheel.add(world.of<Crowd>().people.get(2001 + world.chance(0, 59)), pos, cash);
}

Value view(Player& me, const Value&) {
  auto& wheel = me.world.of<Wheel>();
  auto& mine = me.of<MyWheel>();
  if (!std::exchange(wheel.turns, true)) {
    for (int i = 0; i < 25; i++) somebodyDraws(me.world, wheel);
    me.world.every(6000, [&world = me.world, &wheel] {
      somebodyDraws(world, wheel);
      world.push("FlushCashAndRecord", {{"totalCash", wheel.totalCash}, {"serverList", Value::list({wheel.records.back()})}});
    }, "wheel");
  }
  Value items;
  for (int64_t pos = 1; pos <= 8; pos++) {
    const auto [itemId, num] = kPrizes[pos - 1];
    items.push(itemId ? Value{{"pos", pos}, {"type", 1}, {"itemId", itemId}, {"itemNum", num}} : Value{{"pos", pos}, {"type", 2}});
  }
  return tell(older(mine.records, INT64_MAX), "myList",
              {{"itemList", items},
               {"leftFreeNum", mine.free},
               {"endDttm", roundEnd(me)},
               {"totalCash", wheel.totalCash},
               {"serverList", older(wheel.records, INT64_MAX)}});
}

Value draw(Player& me, const Value& ask) {
  auto& wheel = me.world.of<Wheel>();
  auto& mine = me.of<MyWheel>();
  const int64_t count = ask["gainNum"].num();
  if (count != 1 && count != 10) throw Refusal(1000);
  if (count == 1 && mine.free > 0) mine.free--;
  else me.pay(ent::yuanbao, tables.takeConfig("config/Data/main/SysPara", count == 1 ? "LUCKDRAW_ONE_CASH" : "LUCKDRAW_TEN_CASH").num("paraValue"));
  Value results, records;
  for (int64_t i = 0; i < count; i++) {
    const int64_t pos = turn(me.world), cash = pos == kPool ? wheel.totalCash / kShare : 0;
    wheel.totalCash += kFeed - cash;
    if (cash) me.gain(ent::yuanbao, cash);
    else me.gain(kPrizes[pos - 1].first, kPrizes[pos - 1].second);
    results.push(cash ? Value{{"pos", pos}, {"cashNum", cash}} : Value{{"pos", pos}});
    records.push(mine.records.emplace_back(wheel.add(me.user, pos, cash)));
  }
  me.later(300, [records](Player& me) { me.push("FlushCashAndRecord", {{"totalCash", me.world.of<Wheel>().totalCash}, {"serverList", records}}); });
  return {{"resultList", results}, {"myList", records}};
}

const Area luckyWheel([] {
  activityStatus("luckDraw", [](Player& me) { return me.of<MyWheel>().free ? kWaits : kRuns; });
  atMidnight(&MyWheel::renew);
  on("GetLuckDrawView", view);
  on("GainLuckDrawAward", draw);
  on("GetLuckDrawRecordById", [](Player& me, const Value& ask) {
    return tell(older(ask["type"].num() == 1 ? me.of<MyWheel>().records : me.world.of<Wheel>().records, ask["id"].num()), "recordList", Value::table());
  });
});
}  // namespace
