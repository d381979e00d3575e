#include <benchmark/benchmark.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/layout/Layouts.h"
#include "layouts/ui/common/bombTips.h"

/// 113 windows of 14 nodes, made, laid out and bound within one frame; a frame of 45 a second has 22 ms.
static void MakeLayouts(benchmark::State& state) {
  Files::addSearchPath("src/game");
  Director& director = Director::get();
  director.reset();
  director.push(make<Scene>());
  director.frame(0);
  Node& scene = *director.running();
  for (auto _ : state) {
    for (int i = 0; i < 113; i++) layouts::add<qel::config::ui::common::bombTips>(scene);
    director.frame(0);
    state.PauseTiming();
    scene.removeChildren();
    director.frame(0);
    state.ResumeTiming();
  }
  director.reset();
}
BENCHMARK(MakeLayouts)->Unit(benchmark::kMillisecond);
