#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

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

/// A bag of 300 things opens within one frame.
void OpenBag(benchmark::State& state) {
  ToCity road;
  road.chooseServer();
  road.enter();
  Value::List stacks;
  auto& items = qel::Tools->requireConfig("config/Data/goods/Item");
  for (int id = 1; id <= 300; id++) stacks.push_back({{"id", id}, {"entId", items.at(size_t(id) * 7 % items.size())["entId"]}, {"itemCount", id % 99 + 1}});
  qel::KingData->BagData->parse({{"treasuryList", Value::list(stacks)}}, 10068);
  const auto city = qel::ui::CMainCityLayer::running();
  for (auto _ : state) {
    if (!city->show("Bag")) return state.SkipWithError("the bag is shut");
    Director::get().frame(1 / 45.f);
    state.PauseTiming();
    city->close("Bag");
    Director::get().frame(1 / 45.f);
    state.ResumeTiming();
  }
}
BENCHMARK(OpenBag)->Unit(benchmark::kMillisecond);
}  // namespace
