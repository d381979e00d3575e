/*
 * Times a frame of the open chat in which one more line arrives through the data center's cache.
 */
#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "game/Data/CDataCenter.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

/// A chat with 500 lines in it gets one more in each frame.
static void HearLines(benchmark::State& state) {
  ToCity road;
  road.chooseServer();
  road.enter();
  qel::ui::CMainCityLayer::running()->show("Chat");
  const auto hear = [] {
    qel::dataCenter->cache().insert(
        "ChatHistory", Value{{"channelType", "world"}, {"fromUserId", 5}, {"fromUserName", "孙仲谋"}, {"context", "江东子弟何在？诸位速来！"}});
    Director::get().frame(1 / 45.f);
  };
  for (int i = 0; i < 500; i++) hear();
  // The count of passes is fixed because the chat grows: the timed lines are the 501st to the
  // 700th sent.
  for (auto _ : state) hear();
}
BENCHMARK(HearLines)->Unit(benchmark::kMillisecond)->Iterations(200);
