/*
 * Measures two crowded maps, the country war and the gold mine, by what a frame costs the
 * processor. Both go to the city by ToCity, open their screen, and run and draw it for a while
 * before the clock counts. A timed frame steps the director and collects draws after the canvas's
 * begin; the canvas's end runs with the timer paused, and the number of draws is read after it.
 * The highest number seen in a frame is reported beside the time.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/ToCity.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/GVGConfig.h"

namespace {
/// The country war as it is played: 260 soldiers, 180 of them at work around all fortresses, 60 on the march, 225 pushes a second. Counts
/// what the frame costs the processor without the GPU, from the bytes of the pushes to the finished list of draws, and the draws.
void War(benchmark::State& state) {
  using namespace qel;
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  const int64_t now = Tools->getTime(), far = now + 3600000;
  // Packs with the manager's own protocol, so the client receives bytes as it would from a server.
  // In the loop this happens while the timer is paused.
  const auto send = [](const std::string& name, const Value& body) { messageManager->onData(*CSockMessage(name, body).pack(messageManager->protocol())); };
  Value fortresses = Value::list(), own = Value::list(), others = Value::list();
  const auto unit = [](int64_t id, int group) {
    return Value{
        {"userId", id}, {"userName", "关云长"}, {"icon", "1"}, {"countryId", group}, {"group", group}, {"troopType", id % 3 + 1}, {"armyPercent", id % 100}};
  };
  // Without a target the soldier stands at fortress `at`; with one he marches there from `at`.
  // Zero means no target, so it can't be the id of a fortress to march to.
  const auto add = [&](Value& side, Value who, int64_t at, int64_t to = 0) {
    if (to) who.set("moveFromId", at), who.set("moveToId", to), who.set("moveStartDttm", now), who.set("moveEndDttm", now + 60000);
    else who.set("fortressId", at);
    side.push(who);
  };
  // Twelve soldiers for each fortress, numbered on without a gap: fortress 1 has 1000 to 1011,
  // fortress 15 has 1168 to 1179. The loop below works out ids from this layout, so both must
  // change together.
  for (int64_t id = 1, next = 1000; id <= 15; id++) {
    Value users = Value::list();
    for (int i = 0; i < 12; i++, next++) {
      add(others, unit(next, 2), id);
      users.push(next);
    }
    fortresses.push({{"id", id}, {"group", 1}, {"hp", 500}, {"maxHp", 1000}, {"userIds", users}});
  }
  // The player stands at fortress 9. With the 79 below, his side has 80 soldiers.
  add(own, unit(KingData->BaseInfoData->userId, 1), 9);
  for (int i = 0; i < 79; i++) {
    // The 42 ways are used in turn, so soldiers 42 to 59 share the first 18 ways with earlier
    // ones. The last 19 don't march but stand at fortress 1.
    const auto& way = ui::GVGConfig::modelDirection[i % 42];
    i < 60 ? add(own, unit(2000 + i, 1), way.from, way.to) : add(own, unit(2000 + i, 1), 1);
  }
  send("CityWar", {{"cityId", 19},
                   {"endTime", far},
                   {"group", 1},
                   {"fortressList", fortresses},
                   {"attCamp", {{"group", 1}, {"units", own}}},
                   {"defCamp", {{"group", 2}, {"units", others}}}});
  messageManager->update();
  Director::get().push(sceneOf<ui::CGVGCombat>());
  for (int i = 0; i < 50; i++) Director::get().frame(1 / 45.f);
  walk::shown<ui::CGVGCombatMap>()->jumpTo({900, 700});
  for (int i = 0; i < 50; i++) window.draw(), Director::get().frame(1 / 45.f);

  int64_t n = 0, draws = 0;
  auto& director = Director::get();
  for (auto _ : state) {
    state.PauseTiming();
    // Five pushes at 45 frames a second make the 225: two of fortresses, two of marches and one of
    // a spring.
    for (int i = 0; i < 5; i++, n++) {
      // Picks a soldier who does belong to the fortress: n = 14 gives fortress 15 and soldier 1000
      // + 168 + 2 = 1170.
      const int64_t fortress = n % 15 + 1, soldier = 1000 + (fortress - 1) * 12 + n % 12;
      const auto& way = ui::GVGConfig::modelDirection[n % 42];
      if (i < 2) send("FortressHpMsg", {{"fortressId", fortress}, {"hp", n % 1000}, {"users", Value::list({{{"userId", soldier}, {"totalOccupy", n}}})}});
      else if (i < 4) send("MoveMsg", {{"userId", 2000 + n % 60}, {"from", way.from}, {"to", way.to}, {"moveEndDttm", Tools->getTime() + 8000}});
      else send("SpringEffectMsg", {{"units", Value::list({{{"userId", soldier}, {"armyPercent", n % 100}}})}});
    }
    state.ResumeTiming();
    messageManager->update();
    director.frame(1 / 45.f);
    window.canvas().begin(960, 640, director.visibleSize());
    director.draw(window.canvas());
    state.PauseTiming();
    window.canvas().end();
    draws = std::max<int64_t>(draws, window.canvas().draws());
    state.ResumeTiming();
  }
  state.counters["draws"] = double(draws);
}

/// The gold mine with 450 bases and 300 armies on the march, while the map is dragged across. Times what a frame costs the processor;
/// what a GPU does is left out, since most machines that measure have none. A frame of 45 a second has 22 ms.
void Mine(benchmark::State& state) {
  using namespace qel;
  Window window("bench", Director::kDesign, true);
  ToCity road({{"mineCrowd", 450}, {"quiet", 1}});
  road.chooseServer();
  road.enter();
  Logic->enterGoldWar({{"goldMineId", 3}});
  double slowest = 0;
  // Frames count towards the slowest only once the mine is shown, so the wait before that is left
  // out.
  const auto frame = [&] {
    road.frame();
    if (walk::isShown<ui::CGoldMineLayer>()) slowest = std::max(slowest, road.lastMs);
  };
  while (!walk::isShown<ui::CGoldMineLayer>() || walk::shown<ui::CGoldLoadLayer>()) frame();
  for (int i = 0; i < 150; i++) frame();
  auto& mine = *walk::shown<ui::CGoldMineLayer>();
  auto& canvas = window.canvas();
  const auto draw = [&] {
    canvas.begin(960, 640, Director::get().visibleSize());
    Director::get().draw(canvas);
  };
  int step = 0, draws = 0;
  // Moves along an ellipse around (4800, 2400), 2000 wide and 1000 high to each side. A full round
  // takes about 1257 steps: 2 pi times 200.
  const auto pan = [&] {
    const float turn = float(++step) / 200;
    mine.jumpToPos({4800 + 2000 * std::cos(turn), 2400 + 1000 * std::sin(turn)});
  };
  // With the one that pan adds, each turn goes 33 steps on. Forty of them make 1320, a little more
  // than a full round, so the timed frames pass over places already seen.
  for (int i = 0; i < 40; i++) step += 32, pan(), window.draw();  // pictures are read and figures drawn when first seen
  for (auto _ : state) {
    pan();
    Director::get().frame(1 / 45.f);
    draw();
    state.PauseTiming();
    canvas.end();
    draws = std::max(draws, canvas.draws());
    state.ResumeTiming();
  }
  state.counters["draws"] = draws;
  state.counters["slowest entry frame ms"] = slowest;
}
}  // namespace

BENCHMARK(War)->Unit(benchmark::kMillisecond);
BENCHMARK(Mine)->Unit(benchmark::kMillisecond);
