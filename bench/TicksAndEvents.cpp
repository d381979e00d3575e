/*
 * Measures how a CUpdater pass and a UserEventManager send grow with the number of callbacks,
 * first with callbacks that stay, then with ones that remove themselves while they are being
 * called. The range of a benchmark sets the number of callbacks and is handed on as N, so that the
 * reported fit can be held against linear growth.
 */
#include <benchmark/benchmark.h>

#include "game/Tools/Updater.h"
#include "game/Tools/UserEventManager.h"

/// A pass over many entries.
static void Pass(benchmark::State& state) {
  CUpdater updater;
  int64_t calls = 0;
  for (int i = 0; i < state.range(0); ++i) updater.always([&calls] { ++calls; });
  for (auto _ : state) updater.pass();
  state.SetComplexityN(state.range(0));
}
BENCHMARK(Pass)->RangeMultiplier(10)->Range(100, 10000)->Complexity(benchmark::oN)->Unit(benchmark::kMicrosecond);

/// A pass in which every other entry removes itself, with their registration.
static void PassWithRemovals(benchmark::State& state) {
  CUpdater updater;
  std::vector<Ticker> tickers(size_t(state.range(0)));
  // Even places remove themselves: 50 of 100. The lambda looks its own entry up by index, so
  // `tickers` must keep its order and outlive the passes.
  for (size_t i = 0; i < tickers.size(); ++i) tickers[i] = i % 2 ? Ticker([] {}) : Ticker([&, i] { updater.remove(tickers[i]); });
  for (auto _ : state) {
    // Registered anew in the timed loop, because the pass before took the even ones out.
    for (auto& ticker : tickers) updater.always(ticker);
    updater.pass();
  }
  state.SetComplexityN(state.range(0));
}
BENCHMARK(PassWithRemovals)->RangeMultiplier(10)->Range(100, 10000)->Complexity(benchmark::oN)->Unit(benchmark::kMicrosecond);

/// An event with many listeners.
static void Send(benchmark::State& state) {
  UserEventManager bus;
  int64_t calls = 0;
  for (int i = 0; i < state.range(0); ++i) bus.listen("BagDataUpdate", [&calls] { ++calls; });
  for (auto _ : state) bus.sendEvent("BagDataUpdate");
  state.SetComplexityN(state.range(0));
}
BENCHMARK(Send)->RangeMultiplier(10)->Range(10, 1000)->Complexity(benchmark::oN)->Unit(benchmark::kMicrosecond);

/// An event whose listeners all remove themselves, with their registration.
static void SendWithRemovals(benchmark::State& state) {
  UserEventManager bus;
  std::vector<Listener> listeners(size_t(state.range(0)));
  // The listener captures its own element by reference; the vector has its full size already, so
  // no element moves.
  for (auto& listener : listeners) listener = [&](const std::string& name, const Value&) { bus.ignore(name, listener); };
  for (auto _ : state) {
    for (auto& listener : listeners) bus.listen("BagDataUpdate", listener);
    bus.sendEvent("BagDataUpdate");
  }
  state.SetComplexityN(state.range(0));
}
BENCHMARK(SendWithRemovals)->RangeMultiplier(10)->Range(10, 1000)->Complexity(benchmark::oN)->Unit(benchmark::kMicrosecond);
