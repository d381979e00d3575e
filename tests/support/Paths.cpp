#include <gtest/gtest.h>

#include "StartUp.h"
#include "engine/Files.h"
#include "support/TempDir.h"

namespace {
/// Every test program finds the files that come with the game and keeps its own in a folder of its own.
struct Paths : testing::Environment {
  TempDir writable;
  void SetUp() override {
    Files::setWritableDir(writable.path);
    setSearchPaths(false);
  }
};
[[maybe_unused]] const auto kPaths = testing::AddGlobalTestEnvironment(new Paths);
}  // namespace
