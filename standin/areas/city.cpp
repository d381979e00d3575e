// Buildings, their builders and what the city yields.
#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "game/Data/BuilderQueries.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
/// Brings the stores of market and sawmill up to now.
struct Yield {
  // Time up to which both stores are reckoned; copper and wood share it, so they have to be
  // brought up to date together.
  int64_t since = deviceTime();
  KEPT(since)
  void reckon(Player& me) {
    constexpr int64_t kQuarterHour = 900000;
    // Reading the old time and setting the new one belong together, so no span is counted twice.
    // The speeds are per quarter hour: at a speed of 100, 1800000 ms add 200, and the limit cuts
    // off whatever goes beyond it.
    const auto passed = deviceTime() - std::exchange(since, deviceTime());
    for (auto [store, speed, limit] : {std::tuple("casMoney", "moneyProcNum", "moneyLimit"), {"casBronze", "bronzeProcNum", "bronzeLimit"}})
      me.user.set(store, std::min(me.user[limit].num(), me.user[store].num() + me.user[speed].num() * passed / kQuarterHour));
  }
};

Value collect(Player& me, const char* number, const char* store) {
  // Has to come before the store is read, or what has grown since the last reckoning would be
  // missing from the sum and land in the emptied store.
  me.of<Yield>().reckon(me);
  raise(me.user, number, me.user[store].num());
  me.user.set(store, 0);
  me.quiet();  // the client counts it up by itself
  const Value got{{number, me.user[number]}, {store, 0}};
  return {{"res", got}, {number, me.user[number]}, {store, 0}};
}

/// Each day the builders' hall has something else for him, once he has taken the last.
void fillHall(Player& me) {
  // A gift not yet taken stays as it is, kind and amount, and none is added to it.
  // GainBuilderResource sets `casRes` to 0, which lets the next call fill it again.
  if (me.user["casRes"].num()) return;
  // Four times the speed per quarter hour is one hour's yield. The day number picks the entry: day
  // 10 gives 10 % 4 = 2, so kind 6 with an hour of wood.
  const std::pair<int64_t, int64_t> gifts[] = {{1, 4 * me.user["moneyProcNum"].num()}, {2, 20}, {6, 4 * me.user["bronzeProcNum"].num()}, {3, 5}};
  const auto [kind, num] = gifts[size_t(dayNow()) % std::size(gifts)];
  me.user.set("resType", kind);
  me.user.set("casRes", num);
}

void free(Value& builder) {
  // The names are removed, not set to 0, because isFree() takes the mere presence of `buiId` as
  // work in hand.
  for (auto name : {"buiId", "buiEntId", "buiLv", "finishTime"}) builder.remove(name);
}

/// Ends the work on a building, at its next level or without it.
void end(Player& me, Value& building, bool built) {
  // A cancelled work skips this, so neither the level nor `rangeValue`, which UpgradeCastle asks
  // for, rises.
  if (built) {
    const auto level = raise(building, "level", 1);
    raise(me.user, "rangeValue", tables.takeConfig("config/Data/main/Enumer", "RANGE_CEIL_LV" + std::to_string(level)).num("enumValue"));
  }
  // Needs the building's `casBuilderId`, so it must run before that is removed below.
  free(me.builders[building["casBuilderId"]]);
  building.remove("finishTime");
  building.remove("casBuilderId");
  me.reckon();
}

/// Whether a builder is there and has nothing to do.
bool isFree(const Value& builder) {
  const auto status = builder["status"].num();
  // Status 3 counts only until `expire`. This is asked only when work starts, so a builder whose
  // time runs out meanwhile still finishes what he has begun.
  return !builder.has("buiId") && (status == 0 || (status == 3 && builder["expire"].num() > deviceTime()));
}

// Starts the next level and writes the work into both records. The two refusals stand before
// payLevel(), so a busy building or builder never gets as far as the price.
void build(Player& me, Value& building, Value& builder) {
  const auto kind = building["buiEntId"].num(), level = building["level"].num() + 1;
  if (building.has("finishTime")) throw Refusal("该建筑正在升级！");
  if (!isFree(builder)) throw Refusal("该建筑工正忙！");
  // What payLevel() returns is an amount of work: 600 at speed 4 takes 600 * 10 / 4 = 1500
  // seconds. No value gives the minimum of 5 seconds, and a speed of 0 counts as 1.
  const int64_t seconds = std::max<int64_t>(5, me.payLevel(kind, level).value_or(0) * 10 / std::max<int64_t>(1, builder["speed"].num()));
  building.set("finishTime", deviceTime() + seconds * 1000);
  building.set("casBuilderId", builder["casBuilderId"]);
  // The builder carries a copy of the work, the same `finishTime` included; free() removes just
  // these four again.
  for (auto [name, value] : {std::pair("buiId", building["casBuiId"]), {"buiEntId", kind}, {"buiLv", level}, {"finishTime", building["finishTime"]}})
    builder.set(name, value);
}

/// The buildings that rise by themselves, the lowest first.
struct AutoBuild {
  Value queue = Value::list();
  int64_t had = 0;  // copper and wood, when last looked at
  KEPT(queue)
};

// Tries each waiting building with the free builders in turn. A refusal ends only that one
// attempt, so a building further on may still start when a lower one can't.
void buildNext(Player& me) {
  std::vector<Value*> next;
  for (auto& id : me.of<AutoBuild>().queue.items())
    if (auto& building = me.buildings[id]; !building.has("finishTime")) next.push_back(&building);
  std::sort(next.begin(), next.end(), [](auto* a, auto* b) { return (*a)["level"].num() < (*b)["level"].num(); });
  for (auto* building : next)
    for (auto& [id, builder] : me.builders) {
      // Both change within these loops: build() occupies the builder and gives the building its
      // `finishTime`, which keeps a second builder from being tried on it.
      if (!isFree(builder) || building->has("finishTime")) continue;
      try {
        build(me, *building, builder);
        me.push("CastleBuild", *building);
      } catch (const Refusal&) {}  // later, perhaps
    }
}

/// What he has given up no longer rises by itself.
void leaveQueue(Player& me, const Value& id) {
  // Works on a copy and puts it back only if the id was in it; otherwise the queue stays untouched
  // and nothing is pushed.
  Value::List rest = me.of<AutoBuild>().queue.items();
  if (!std::erase(rest, id)) return;
  me.of<AutoBuild>().queue = Value::list(rest);
  me.push("AutoBuildEvent", {{"casBuiList", me.of<AutoBuild>().queue}});
}

/// Something has come for which those that rise by themselves may have waited.
void goOnBuilding(Player& me) { me.later(1000, buildNext, "automatic building"); }
void lookAtStock(Player& me) {
  const auto has = me.user["moneyNum"].num() + me.user["bronzeNum"].num();
  // The last sum is replaced when it falls, too. After 500, spending down to 200 starts nothing,
  // but a rise from there to 300 does, though it is below the earlier 500.
  if (has > std::exchange(me.of<AutoBuild>().had, has)) goOnBuilding(me);
}

/// Copper and wood can be bought so often a day.
void renewPurchases(Player& me) {
  // Sets the number for his VIP level instead of adding to it, so purchases left over don't pile
  // up.
  for (auto left : {"moneyBuyNum", "bronzeBuyNum"}) me.user.set(left, tables.takeConfig("config/Data/main/ResourceBuyVipConf", me.user["vipLv"])["buyNum"]);
}

const Area city([] {
  for (auto* renew : {renewPurchases, fillHall}) atBegin(renew), atMidnight(renew);
  atTime(&Player::buildings, "finishTime", [](Player& me, Value& building) {
    // Frees the builder first, so that buildNext() below can already give him the next work.
    end(me, building, true);
    me.push("CastleBuild", building);
    buildNext(me);
  });
  atChange(lookAtStock);
  atLogin([](Player& me) { me.push("AutoBuildEvent", {{"casBuiList", me.of<AutoBuild>().queue}}); });
  on("GetBuildings", [](Player& me, const Value&) { return Value{{"buiList", me.buildings.list()}}; });
  on("GetCastleBuilders", [](Player& me, const Value&) { return Value{{"builderinfo", {{"casBList", me.builders.list()}}}}; });
  on("LvBuilding", [](Player& me, const Value& ask) {
    auto& building = me.buildings[ask["casBuiId"]];
    build(me, building, me.builders[ask["casBuilderId"]]);
    return Value{{"casBuild", building}};
  });
  on("CancelBuilding", [](Player& me, const Value& ask) {
    auto& building = me.buildings[ask["casBuiId"]];
    // Copied before end() removes it from the building, since the answer still has to name him.
    const auto builder = building["casBuilderId"];
    // The level hasn't risen during the work, so level + 1 is the same one that build() paid for.
    me.refundLevel(building["buiEntId"].num(), building["level"].num() + 1);
    end(me, building, false);
    // Without this the next buildNext() could start the building again right after he has given it
    // up.
    leaveQueue(me, building["casBuiId"]);
    return Value{{"casBuilderId", builder}, {"casBuild", building}};
  });
  on("FastBuilding", [](Player& me, const Value& ask) {
    auto& building = me.buildings[ask["casBuiId"]];
    auto& builder = me.builders[building["casBuilderId"]];
    int64_t left = building["finishTime"].num() - deviceTime();
    if (ask["items"].size() == 0) {
      // Without cards the whole rest is bought. Milliseconds / 10000 * speed turns time back into
      // work: 1500000 ms at speed 4 are 600 again, as in build().
      me.pay(ent::yuanbao, BuilderQueries::fastBuildCost(1, std::floor(double(left) / 10000 * double(builder["speed"].num()))));
      left = 0;
    }
    for (auto& card : ask["items"].items()) {
      const auto taken = me.take(card["treasuryId"], card["num"]);
      // The gain of the cards is in seconds, `left` in milliseconds: cards worth 300 take 600000
      // down to 300000. Time beyond the end is not given back.
      left -= 1000 * tables.getResGain(taken["entId"].num(), taken["itemCount"].num()).num();
    }
    if (left <= 0) {
      end(me, building, true);
      goOnBuilding(me);
    } else {
      // Both records hold the finishing time and must move together; the timer on the buildings
      // goes by the building's own.
      for (auto* record : {&building, &builder}) record->set("finishTime", deviceTime() + left);
    }
    return Value{{"casBuild", building}};
  });
  on("FreshCastleData", [](Player& me, const Value&) {
    me.of<Yield>().reckon(me);
    me.quiet();
    return Value{{"userInfo", me.user}, {"curTime", deviceTime()}, {"endTime", deviceTime() + 120000}};
  });
  on("BuyResource", [](Player& me, const Value& ask) {
    const bool copper = ask["type"].num() == 2;
    const auto price = tables.takeConfig("config/Data/main/ResourceBuyConf", ask["type"]);
    const char *number = copper ? "moneyNum" : "bronzeNum", *left = copper ? "moneyBuyNum" : "bronzeBuyNum";
    // The percentage is the level to fill up to, not the amount to buy: with a capacity of 10000,
    // 50 percent and 3000 in stock, 2000 are missing. Whoever is already there is refused.
    const auto missing = me.user[copper ? "moneyCapacity" : "bronzeCapacity"].num() * ask["percent"].num() / 100 - me.user[number].num();
    if (!price || missing <= 0 || me.user[left].num() < 1) throw Refusal(1000);
    me.pay(ent::yuanbao, missing / price.num("resNum") * price.num("cash"));
    raise(me.user, number, missing);
    me.tell();
    raise(me.user, left, -1);
    me.quiet();  // the client counts these by itself
    return Value{{"type", ask["type"]}, {"num", missing}};
  });
  on("OpenAutoBuild", [](Player& me, const Value& ask) {
    // Replaces the whole queue; with an empty list nothing rises by itself any more.
    me.of<AutoBuild>().queue = ask["casBuiList"];
    buildNext(me);
    return Value{{"autoBuild", {{"casBuiList", ask["casBuiList"]}}}};
  });
  on("GainMoney", [](Player& me, const Value&) { return collect(me, "moneyNum", "casMoney"); });
  on("GainBronze", [](Player& me, const Value&) { return collect(me, "bronzeNum", "casBronze"); });
  on("GainBuilderResource", [](Player& me, const Value&) {
    // The keys are the kinds that fillHall() hands out; at() throws for any other, so a new gift
    // there needs its entry here.
    static const std::map<int64_t, int64_t> kinds{{1, ent::tongbi}, {2, ent::jianghun}, {3, ent::yuanbao}, {6, ent::mucai}};
    me.gain(kinds.at(me.user["resType"].num()), me.user["casRes"].num());
    me.user.set("casRes", 0);
    return Value{{"res", {{"casRes", 0}, {"resType", me.user["resType"]}}}};
  });
  on("UpgradeCastle", [](Player& me, const Value&) {
    if (me.user["rangeValue"].num() < me.user["nextLvRangeValue"].num()) throw Refusal("繁荣度不足！");
    const auto level = raise(me.user, "casLv", 1);
    goOnBuilding(me);
    // For level 3 the next threshold is 100 * 3 * 4 = 1200. `rangeValue` is only compared, not
    // spent, so it keeps counting towards later levels.
    me.user.set("nextLvRangeValue", 100 * level * (level + 1));
    return Value{{"casLv", me.user["casLv"]}, {"rangeValue", me.user["rangeValue"]}, {"nextLvRangeValue", me.user["nextLvRangeValue"]}};
  });
});
}  // namespace
