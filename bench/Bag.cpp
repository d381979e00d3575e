#include <benchmark/benchmark.h>

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace {
/// A bag of 1,000 stacks of all kinds, as the server sends it.
const Value& fullBag() {
  static const Value body = [] {
    qel::Tools = std::make_shared<CTools>();
    qel::eventManager = std::make_shared<UserEventManager>();
    Value::List stacks;
    auto& items = qel::Tools->requireConfig("config/Data/goods/Item");
    for (int id = 1; id <= 1000; id++)
      stacks.push_back({{"id", id}, {"userId", 7}, {"entId", items.at(size_t(id) * 7 % items.size())["entId"]}, {"itemCount", id % 99 + 1}, {"level", id % 5}, {"gemExp", 3}});
    return Value{{"treasuryList", Value::list(stacks)}};
  }();
  return body;
}
}  // namespace

/// The whole list into a new bag, as after each login.
static void FillNewBag(benchmark::State& state) {
  auto& body = fullBag();
  for (auto _ : state) {
    qel::KingData = std::make_shared<data::CKingData>();
    qel::KingData->BagData->parse(body, 10068);
  }
}
BENCHMARK(FillNewBag)->Unit(benchmark::kMicrosecond);

/// One stack changes and all lists follow.
static void ChangeOneStack(benchmark::State& state) {
  auto& body = fullBag();
  qel::KingData = std::make_shared<data::CKingData>();
  auto& bag = *qel::KingData->BagData;
  bag.parse(body, 10068);
  for (auto _ : state) bag.updateParse(body["treasuryList"].at(500), 10094);
}
BENCHMARK(ChangeOneStack)->Unit(benchmark::kMicrosecond);
