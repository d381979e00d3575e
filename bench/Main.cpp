#include <benchmark/benchmark.h>

#include "StartUp.h"

int main(int argc, char** argv) {
  setSearchPaths(false);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
