#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Clock.h"
#include "game/Data/CBagData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"

/// A frame of the open smithy after a message about the bag, with 60 heroes who wear something in every slot, and 300 stacks. Half a
/// frame, 11 ms, is what it may take.
static void RedrawSmithy(benchmark::State& state) {
  ToCity road;
  road.chooseServer();
  road.enter();
  Value::List heroes, equips, stacks;
  for (int pos = 1; pos <= 6; pos++) equips.push_back({{"pos", pos}, {"entId", 31102001 + 10000 * pos}, {"lv", 5}});
  auto& kinds = qel::Tools->requireConfig("config/Data/hero/SysHero");
  for (int id = 1; id <= 60; id++)
    heroes.push_back(
        {{"heroId", 1000 + id}, {"sysHeroId", kinds.at(size_t(id) % kinds.size())["entId"]}, {"level", 50}, {"heroEquipList", Value::list(equips)}});
  auto& pieces = qel::Tools->requireConfig("config/Data/goods/Equip");
  for (int id = 1; id <= 300; id++)
    stacks.push_back({{"id", 5000 + id}, {"entId", pieces.at(size_t(id) % pieces.size())["entId"]}, {"itemCount", 1}, {"level", id % 5}});
  qel::KingData->heroSets->parse({{"heroList", Value::list(heroes)}}, 10092);
  qel::KingData->BagData->parse({{"treasuryList", Value::list(stacks)}}, 10068);
  walk::shown<qel::ui::CMainCityLayer>()->show("SmithyLayer");
  for (int i = 0; i < 60; i++) road.frame();
  if (!walk::isShown<qel::ui::CSmithyLayer>()) return state.SkipWithError("the smithy isn't open");
  int64_t now = deviceTime();
  for (auto _ : state) {
    holdClock(now += 23);  // each frame is a tick
    qel::KingData->BagData->updateParse(stacks[100], 10094);
    Director::get().frame(1 / 45.f);
  }
  releaseClock();
}
BENCHMARK(RedrawSmithy)->Unit(benchmark::kMillisecond);
