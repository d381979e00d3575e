#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"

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
}  // namespace
