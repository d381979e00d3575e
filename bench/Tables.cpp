#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "game/Tools/Tables.h"

/// Every table there is, from its file on. Run from the repo's root.
static void LoadAllTables(benchmark::State& state) {
  size_t rows = 0;
  for (auto _ : state) {
    rows = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("src/game/config/Data")) {
      if (!entry.is_regular_file()) continue;
      std::ifstream file(entry.path(), std::ios::binary);
      rows += Table("", (std::stringstream() << file.rdbuf()).str()).size();
    }
  }
  state.counters["rows"] = double(rows);
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

/// One cell of a row that is held.
static void CellByName(benchmark::State& state) {
  auto row = Tables().getItemConfig(30010001);
  for (auto _ : state) benchmark::DoNotOptimize(row.num("instCur"));
}
BENCHMARK(CellByName);

/// One cell by the names of its table and column and the row's key.
static void CellByPath(benchmark::State& state) {
  Tables tables;
  for (auto _ : state) benchmark::DoNotOptimize(tables.takeConfig("config/Data/goods/Item", 30010001).num("instCur"));
}
BENCHMARK(CellByPath);
