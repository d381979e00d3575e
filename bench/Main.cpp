#include <benchmark/benchmark.h>

#include "StartUp.h"
#include "engine/Files.h"

int main(int argc, char** argv) {
  Files::useTemporaryDir();  // the player's accounts stay what they are
  setSearchPaths(false);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
