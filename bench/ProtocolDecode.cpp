/*
 * Compares two ways to decode the same bytes: protobuf's generated class, and the engine's
 * Protocol, which learns the message from a descriptor file and yields a Value.
 */
#include <benchmark/benchmark.h>

#include <fstream>
#include <sstream>

#include "bag.pb.h"
#include "engine/Protocol.h"

namespace {
/// A bag of 5,000 stacks, 110 KB.
const std::string& bag() {
  static const std::string bytes = [] {
    GetTreasuryListRes body;
    for (int i = 0; i < 5000; ++i) {
      auto& stack = *body.add_treasurylist();
      stack.set_id(1000000 + i);
      stack.set_entid(30010001 + i % 500);
      stack.set_itemcount(i);
      stack.set_level(i % 10);
      stack.set_gemexp(i * 7);
    }
    return body.SerializeAsString();
  }();
  return bytes;
}

void generatedClass(benchmark::State& state) {
  for (auto _ : state) {
    // A new message in each pass, so making and freeing its 5,000 stacks is counted.
    GetTreasuryListRes body;
    benchmark::DoNotOptimize(body.ParseFromString(bag()));
  }
  state.SetBytesProcessed(int64_t(state.iterations() * bag().size()));
}
BENCHMARK(generatedClass);

void intoValue(benchmark::State& state) {
  // A relative path: the program has to be started in the directory that contains src.
  std::ifstream file("src/game/protocol/bag.pb", std::ios::binary);
  Protocol protocol;
  protocol.learn((std::stringstream() << file.rdbuf()).str());
  for (auto _ : state) benchmark::DoNotOptimize(protocol.decode("GetTreasuryListRes", bag()));
  state.SetBytesProcessed(int64_t(state.iterations() * bag().size()));
}
BENCHMARK(intoValue);
}  // namespace
