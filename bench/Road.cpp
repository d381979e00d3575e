#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "engine/layout/Layouts.h"
#include "game/Ui/Start/CHealthTipsLayer.h"

namespace {
using namespace qel;

/// From the program's first line to the first picture, the window's own opening left out.
void StartToFirstPicture(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  for (auto _ : state) {
    layouts::clear();
    skin::load("config/game.skin");
    makeFirstServices();
    Director::get().push(sceneOf<ui::CHealthTipsLayer>());
    Director::get().frame(0);
    window.draw();
    state.PauseTiming();
    ToCity::end();
    state.ResumeTiming();
  }
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond);

/// From the tap on "start" to the city, frames as fast as they come: what is left is the work of the frames. `frames` / 45 is
/// the least that a player waits.
void LoginToCity(benchmark::State& state) {
  ToCity road;
  for (auto _ : state) {
    state.PauseTiming();
    road.chooseServer();
    state.ResumeTiming();
    road.enter();
  }
  state.counters["frames"] = road.frames;
}
BENCHMARK(LoginToCity)->Unit(benchmark::kMillisecond)->Iterations(5);
}  // namespace
