#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "game/Ui/WorldMap/CBigMap.h"

// Where the time of a frame of the main city goes; there are 22 ms for all of it.
namespace {
void StepCity(benchmark::State& state) {
  ToCity road;
  road.chooseServer();
  road.enter();
  for (auto _ : state) Director::get().frame(1 / 45.f);
}
BENCHMARK(StepCity)->Unit(benchmark::kMillisecond);

/// The pixels included: where there is no GPU, the processor makes them.
void DrawCity(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  for (int i = 0; i < 100; i++) road.frame();
  for (int i = 0; i < 3; i++) window.draw();  // pictures are read when first drawn
  for (auto _ : state) window.draw();
}
BENCHMARK(DrawCity)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The world map while a finger drags it and a city comes near and goes.
void DrawWorld(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  qel::SceneManager->pushSceneWithLoading(qel::SceneId::World_Map);
  while (!walk::isShown<qel::ui::CBigMap>()) road.frame();
  auto& map = *walk::shown<qel::ui::CBigMap>();
  for (int i = 0; i < 3; i++) window.draw();
  int frame = 0;
  for (auto _ : state) {
    const int step = frame++ % 90;
    if (step == 60) map.show(19);
    if (step == 80) map.scaleBack();
    if (step < 60) map.nodes().bkgPanel.mapbkg->setPosition(map.nodes().bkgPanel.mapbkg->position() + Vec2{step < 30 ? -6.f : 6.f, 2});
    Director::get().frame(1 / 45.f);
    window.draw();
  }
}
BENCHMARK(DrawWorld)->Unit(benchmark::kMillisecond)->UseRealTime();
}  // namespace
