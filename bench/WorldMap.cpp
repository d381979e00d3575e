#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "game/Ui/WorldMap/CBigMap.h"

namespace {
/// The world map while a finger drags it, a city comes near and goes, pixels included. There are 22 ms for a frame.
void DrawWorld(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  qel::SceneManager->pushSceneWithLoading(qel::SceneId::World_Map);
  while (!walk::isShown<qel::ui::CBigMap>()) road.frame();
  auto& map = *walk::shown<qel::ui::CBigMap>();
  for (int i = 0; i < 3; i++) window.draw();
  const auto& ground = map.nodes().bkgPanel.mapbkg;
  int frame = 0;
  for (auto _ : state) {
    const int step = frame++ % 90;
    if (step == 60) map.show(19);
    if (step == 80) map.scaleBack();
    if (step < 60) ground->setPosition(ground->position() + Vec2{step < 30 ? -6.f : 6.f, 0});
    Director::get().frame(1 / 45.f);
    window.draw();
  }
}
BENCHMARK(DrawWorld)->Unit(benchmark::kMillisecond)->UseRealTime();
}  // namespace
