#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "game/Tools/Tools.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CCombat.h"
#include "standin/FightRecord.h"

namespace {
/// Nine heroes against nine, with a skill that strikes all enemies again and again.
Value crowded() {
  const int64_t kinds[] = {80004003, 80004007, 80004006, 80004004, 80005001, 80005002, 80004014, 80005003, 80004013};
  Value side = Value::table(), units = Value::list();
  for (int place = 1; place <= 9; ++place) units.push({{"place", place}, {"sysHeroId", kinds[place - 1]}, {"viewLead", 1'000'000}});
  side.set("units", units);
  FightRecord fight(side, side);
  std::vector<FightRecord::Blow> blows;
  for (int enemy = 11; enemy <= 19; ++enemy) blows.push_back({enemy, 10});
  for (int round = 0; round < 200; ++round) {
    fight.round();
    fight.skill(1 + round % 9, skillNamed("箭雨纷飞"), blows);
  }
  return fight.told();
}

/// What a frame of a fight at speed 3 costs the processor, without what a GPU does. There are 22 ms for all of it.
void FrameOfFight(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  qel::WarData->CombatResData->parse(crowded(), 10154);
  qel::Tools->setCombatSpeed(3);
  Director::get().push(qel::sceneOf<qel::ui::CCombat>());
  for (int i = 0; i < 100; i++) road.frame();
  window.draw();
  for (auto _ : state) {
    Director::get().frame(1 / 45.f);
    window.canvas().begin(960, 640, Director::kDesign);
    Director::get().draw(window.canvas());
    state.PauseTiming();
    window.canvas().end();
    state.ResumeTiming();
  }
}
BENCHMARK(FrameOfFight)->Unit(benchmark::kMillisecond);
}  // namespace
