#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Clock.h"
#include "engine/Window.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Risk/CRisk.h"

namespace {
using namespace qel::ui;

void tapBelow(Node* screen, const char* above, const char* name) {
  Node* panel = screen ? screen->find(above) : nullptr;
  if (Node* node = panel ? panel->find(name) : nullptr) Director::get().touches().tap(*node);
}

/// The campaign while pages turn, a chapter is opened and in it a stage with its figures, pixels included. There are 22 ms for a frame.
void DrawCampaign(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  CMainCityLayer::running()->show("Risk");
  for (int i = 0; i < 60; i++) road.frame(), window.draw();
  int frame = 0, stages = 0;
  double worst = 0;
  for (auto _ : state) {
    const double begin = steadySeconds();
    switch (frame++ % 150) {
      case 0: walk::tap<CRisk>("top_btn"); break;
      case 20: walk::tap<CRisk>("bot_btn"); break;
      case 40:
        if (Node* here = walk::shown<CRisk>()->find("here")) Director::get().touches().tap(*here->parent()->find("comm_btn"));
        break;
      case 80: tapBelow(walk::shown<CNodeSelect>(), "node_6", "btn"); break;
      case 130: stages += walk::isShown<CNodeInfo>(); break;
      case 140:
        if (auto* open = walk::shown<CNodeInfo>()) open->remove();
        if (auto* open = walk::shown<CNodeSelect>()) open->remove();
        break;
      default: break;
    }
    road.frame();
    window.draw();
    worst = std::max(worst, steadySeconds() - begin);
  }
  state.counters["worst_ms"] = worst * 1000;
  state.counters["stages"] = stages;
}
BENCHMARK(DrawCampaign)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(450);
}  // namespace
