#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <cstdio>
#include <vector>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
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

/// A GPU has memory of its own. Where the processor takes its place, what it needs is there from the beginning and stays.
void keepMemory() {
  constexpr size_t kPiece = 16 << 20;
  mallopt(M_MMAP_THRESHOLD, 2 * kPiece);
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  std::vector<std::vector<char>> pieces;
  for (int i = 0; i < 20; i++) pieces.emplace_back(kPiece, 1);
}

/// The campaign while pages turn, a chapter is opened and in it a stage with its figures, pixels included. An old phone has 22 ms for a
/// frame and takes a good part of them for what costs 8 ms here: frames above that are named, with the pictures that weren't ready.
void DrawCampaign(benchmark::State& state) {
  keepMemory();
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.enter();
  CMainCityLayer::running()->show("Risk");
  for (int i = 0; i < 60; i++) road.frame(), window.draw();
  constexpr double kMost = 8;
  int frame = 0, stages = 0;
  double worst = 0;
  for (auto _ : state) {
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
    const double from = processorSeconds();
    window.draw();
    const double ms = road.lastMs + (processorSeconds() - from) * 1000;
    glFinish();  // else a processor that is busy elsewhere lets the next frames pile up
    worst = std::max(worst, ms);
    if (ms <= kMost) continue;
    std::fprintf(stderr, "frame %d: %.1f ms", frame - 1, ms);
    for (auto& picture : window.canvas().latePictures()) std::fprintf(stderr, " %s", picture.c_str());
    std::fputs("\n", stderr);
  }
  state.counters["worst_ms"] = worst;
  state.counters["stages"] = stages;
}
BENCHMARK(DrawCampaign)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(450);
}  // namespace
