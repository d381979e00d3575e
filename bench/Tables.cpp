#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/Files.h"
#include "game/Tools/Tables.h"

/// Every table there is, from its file on. Run from the repo's root.
static void LoadAllTables(benchmark::State& state) {
  size_t rows = 0;
  for (auto _ : state) {
    rows = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("src/game/config/Data"))
      if (auto text = Files::read(entry.path())) rows += Table("", *text).size();
  }
  state.counters["rows"] = double(rows);
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

/// One cell of a row that is held.
static void CellByName(benchmark::State& state) {
  Files::addSearchPath("src/game");
  auto row = Tables().getItemConfig(30010001);
  for (auto _ : state) benchmark::DoNotOptimize(row.num("instCur"));
}
BENCHMARK(CellByName);

/// One cell by the names of its table and column and the row's key.
static void CellByPath(benchmark::State& state) {
  Files::addSearchPath("src/game");
  Tables tables;
  for (auto _ : state) benchmark::DoNotOptimize(tables.takeConfig("config/Data/goods/Item", 30010001).num("instCur"));
}
BENCHMARK(CellByPath);
