/*
 * Times how long the hero screen takes to fill one of its tabs again for a player who owns a lot.
 * It goes without the road to the city: makeCollector makes the services, loads the picture sheets
 * and parses a bag and heroes into qel::KingData, and then an empty scene gets the screen as its
 * child. Each pass calls DoData and runs one frame in which no time goes by.
 */
#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Director.h"
#include "engine/Frames.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"

namespace {
/// A player with 60 heroes and 300 stacks of all kinds in the bag.
void makeCollector() {
  qel::makeFirstServices();
  qel::makeServices();
  for (const char* sheet : {"comm", "comm_1", "comm_2", "comm_3", "comm_4", "hero_head_pvr", "item_icon_pvr", "skill_icon_pvr", "wujiang_bkg"})
    frames::load(sheet);
  qel::KingData->BaseInfoData->parse({{"usrLv", 50}, {"maxSceneId_1", 9999}, {"moneyNum", 1000000}});
  Value::List stacks, heroes;
  const auto& items = qel::Tools->requireConfig("config/Data/goods/Item");
  for (int id = 1; id <= 300; id++)
    stacks.push_back({{"id", id}, {"entId", items.at(size_t(id) * 7 % items.size())["entId"]}, {"itemCount", id % 99 + 1}, {"gemExp", 3}});
  qel::KingData->BagData->parse({{"treasuryList", Value::list(stacks)}}, 10068);
  const auto& kinds = qel::Tools->requireConfig("config/Data/hero/SysHero");
  // The remainder keeps the index inside the table, so kinds repeat if there are fewer than sixty.
  for (int id = 1; id <= 60; id++) {
    const Row kind = kinds.at(size_t(id) % kinds.size());
    // The heroes differ in strength: levels fall from 50 for id 1 to 20 for id 60, and stars go
    // round from 0 to 3.
    heroes.push_back({{"heroId", id},
                      {"sysHeroId", kind["entId"]},
                      {"level", 50 - id / 2},
                      {"star", id % 4},
                      {"growing", kind["growing"]},
                      {"armyEntId", kind["armyEntId"]}});
  }
  qel::KingData->heroSets->parse({{"heroList", Value::list(heroes)}}, 10070);
}
}  // namespace

/// The hero screen shows everything anew, as after each answer that changed something; by tab.
static void RefreshHeroScreen(benchmark::State& state) {
  // The benchmark's argument is the index here, 2 being "diamond". DenseRange(0, 4) has to match
  // the length of this list.
  static constexpr const char* tabs[] = {"attribute", "equip", "diamond", "up", "group"};
  makeCollector();
  auto& director = Director::get();
  director.reset();
  director.push(make<Scene>());
  director.frame(0);
  {
    const auto hub = director.running()->add(make<qel::ui::CHeroInfo>(1, tabs[state.range(0)]));
    director.frame(0);
    for (auto _ : state) {
      hub->DoData();
      director.frame(0);
    }
  }
  state.SetLabel(tabs[state.range(0)]);
  ToCity::end();
}
BENCHMARK(RefreshHeroScreen)->DenseRange(0, 4)->Unit(benchmark::kMillisecond);
