#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Window.h"
#include "engine/widgets/ListView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

/// A frame of fourteen awards that scroll, with five lights on each; the pixels are made by the processor. There are 22 ms for it.
static void ScrollAwards(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  ToCity road;
  road.chooseServer();
  road.game().answer("GetLevelAwardView", Value::table());  // nothing was claimed
  road.enter();
  qel::KingData->BaseInfoData->usrLv = 100;
  walk::shown<qel::ui::CMainCityLayer>()->show("PresentGiftActivities");
  for (int i = 0; i < 100; i++) road.frame();
  auto* awards = walk::shown<qel::ui::PresentGiftActivities>();
  auto* list = awards ? dynamic_cast<ListView*>(awards->find("infoListView")) : nullptr;
  if (!list || list->count() != 14) return state.SkipWithError("the awards aren't there");
  window.draw();
  float percent = 0;
  for (auto _ : state) {
    list->jumpTo(percent = percent < 100 ? percent + 2 : 0);
    Director::get().frame(1 / 45.f);
    window.draw();
  }
}
BENCHMARK(ScrollAwards)->Unit(benchmark::kMillisecond)->UseRealTime();
