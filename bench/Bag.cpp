/*
 * Times how the client takes in a big bag and a crowd of heroes, and how long the search for red
 * points lasts. The messages are built before the loops, so a pass counts the parsing or the
 * search and not the making of the data. fullBag has to come first in each benchmark: besides the
 * body it creates the event manager and qel::Tools, which reads the tables. The results land in
 * the global qel::KingData.
 */
#include <benchmark/benchmark.h>

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace {
/// A bag of 1,000 stacks of all kinds, as the server sends it.
const Value& fullBag() {
  // The initialiser runs once per process, so the two services are made at the first call and
  // later calls only return the body.
  static const Value body = [] {
    qel::Tools = std::make_shared<CTools>();
    qel::eventManager = std::make_shared<UserEventManager>();
    Value::List stacks;
    auto& items = qel::Tools->requireConfig("config/Data/goods/Item");
    // Steps of seven spread the stacks over the item table and wrap at its end: with 100 rows, id
    // 15 would take row 5. Counts stay within 1 to 99: id 98 gives 99, id 99 gives 1 again.
    for (int id = 1; id <= 1000; id++)
      stacks.push_back({{"id", id},
                        {"userId", 7},
                        {"entId", items.at(size_t(id) * 7 % items.size())["entId"]},
                        {"itemCount", id % 99 + 1},
                        {"level", id % 5},
                        {"gemExp", 3}});
    return Value{{"treasuryList", Value::list(stacks)}};
  }();
  return body;
}
}  // namespace

/// The whole list into a new bag, as after each login.
static void FillNewBag(benchmark::State& state) {
  auto& body = fullBag();
  for (auto _ : state) {
    // A new object in each pass means that the parse meets an empty bag. Making it is part of the
    // time.
    qel::KingData = std::make_shared<data::CKingData>();
    qel::KingData->BagData->parse(body, 10068);
  }
}
BENCHMARK(FillNewBag)->Unit(benchmark::kMicrosecond);

/// One stack changes and all lists follow.
static void ChangeOneStack(benchmark::State& state) {
  auto& body = fullBag();
  qel::KingData = std::make_shared<data::CKingData>();
  auto& bag = *qel::KingData->BagData;
  bag.parse(body, 10068);
  for (auto _ : state) bag.updateParse(body["treasuryList"].at(500), 10094);
}
BENCHMARK(ChangeOneStack)->Unit(benchmark::kMicrosecond);

/// The red point of the hero button, with 60 heroes for whom nothing can be done. The city asks after each change.
static void SearchRedPoints(benchmark::State& state) {
  auto& body = fullBag();
  qel::dataCenter = std::make_shared<CDataCenter>();
  data::makeRoots();
  qel::KingData->BaseInfoData->parse({{"usrLv", 50}, {"maxSceneId_1", 9999}});
  Value::List heroes;
  auto& kinds = qel::Tools->requireConfig("config/Data/hero/SysHero");
  auto& equipment = qel::Tools->requireConfig("config/Data/goods/Equip");
  Value::List equips, gems;  // nothing in the bag is better
  // Places 1 to 6 and 7 to 9 use two ranges of ids: pos 2 gives 33010209, pos 7 gives 33020109.
  for (int pos = 1; pos <= 9; pos++) gems.push_back({{"pos", pos}, {"entId", pos > 6 ? 33020009 + 100 * (pos - 6) : 33010009 + 100 * pos}});
  // Every row of the table is worn, each in the slot that its own config names, at a level meant
  // to be out of reach.
  for (auto row : equipment) equips.push_back({{"pos", data::ItemConfig::of(row.num("entId")).slot}, {"entId", row["entId"]}, {"lv", 100000}});
  for (int id = 1; id <= 60; id++)
    heroes.push_back({{"heroId", id},
                      {"sysHeroId", kinds.at(size_t(id) % kinds.size())["entId"]},
                      {"level", 50},
                      {"star", 99},
                      {"heroEquipList", Value::list(equips)},
                      {"heroGemList", Value::list(gems)}});
  qel::KingData->BagData->parse(body, 10068);
  qel::KingData->heroSets->parse({{"heroList", Value::list(heroes)}}, 10070);
  int lit = 0;
  for (auto _ : state) {
    // Cleared in each pass, so the counter shows one pass over the heroes, however many passes
    // ran.
    lit = 0;
    for (auto& hero : qel::KingData->heroSets->heros) lit += qel::KingData->heroSets->heroRedPoint(*hero);
  }
  state.counters["lit"] = lit;
}
BENCHMARK(SearchRedPoints)->Unit(benchmark::kMicrosecond);

/// One hero of each kind, wearing something in every slot.
static Value allHeroes() {
  Value::List heroes, equips, gems;
  for (int pos = 1; pos <= 6; pos++) {
    equips.push_back({{"pos", pos}, {"entId", 31112001}, {"lv", 5}});
    gems.push_back({{"pos", pos}, {"entId", 33010102}, {"gemExp", 3}});
  }
  for (auto kind : qel::Tools->takeConfig("config/Data/hero/SysHero"))
    heroes.push_back({{"heroId", kind["entId"]},
                      {"sysHeroId", kind["entId"]},
                      {"level", 30},
                      {"growing", kind["growing"]},
                      {"skillIds", Value::list({10010001})},
                      {"heroEquipList", Value::list(equips)},
                      {"heroGemList", Value::list(gems)}});
  return {{"heroList", Value::list(heroes)}};
}

static void FillHeroes(benchmark::State& state) {
  auto& bag = fullBag();
  // Needs the qel::Tools that fullBag has just made, since the kinds come from a table.
  const auto heroes = allHeroes();
  data::makeRoots();
  qel::KingData->BagData->parse(bag, 10068);
  // The same heroSets takes the list each time, so later passes bring heroes that were parsed
  // before.
  for (auto _ : state) qel::KingData->heroSets->parse(heroes, 10070);
}
BENCHMARK(FillHeroes)->Unit(benchmark::kMicrosecond);
