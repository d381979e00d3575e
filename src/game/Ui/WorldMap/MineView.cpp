/*
 * Paints the mining areas from their config rows and the states in GlobalGoldData, and wires each
 * to enter the contest. The static checks build on each other: an area is open to the country, it
 * is full, or it is open with room left. Refreshing also places the figure over the player's own
 * area and at most one red point.
 */
#include "game/Ui/WorldMap/MineView.h"

#include <random>

#include "engine/layout/Layouts.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
namespace {
constexpr int kAreas = 15, kShared = 1;
constexpr Color kRed{255, 90, 70}, kGreen{150, 240, 120};

std::shared_ptr<data::CSimpleGold> stateOf(int64_t area) { return WorldMapData->GlobalGoldData->mines.get(area); }
Row rowOf(int64_t area) { return Tools->takeConfig("config/Data/main/OreArea", area); }
}  // namespace

bool MineView::GoldMineMayVisitable(int64_t area) {
  // Shared areas are open to everybody, even before their state is known.
  if (rowOf(area).num("oreType") == kShared) return true;
  if (!stateOf(area)) return false;
  const auto links = Tools->takeConfigByProperty("config/Data/main/OreCityRela", "oreAreaId", area);
  // Other areas need one link row that names the player's country.
  return std::any_of(links.begin(), links.end(), [](auto& link) { return link.num("country") == KingData->BaseInfoData->countryId; });
}

bool MineView::goldFull(int64_t area) {
  const auto state = stateOf(area);
  // Counts that have not been given do not make an area full; 20 of 20 does.
  return state && state->curPersonNum.given() && state->maxPersonNum.given() && state->curPersonNum >= state->maxPersonNum;
}

// Unlike the check for the country alone, this asks for a state of shared areas too.
bool MineView::GoldMineBeVisitable(int64_t area) { return stateOf(area) && GoldMineMayVisitable(area) && !goldFull(area); }

MineView::MineView(Node& map) : ui(layouts::add<decltype(ui)>(map)) {}

void MineView::refresh() {
  guide::done();
  // The figure is made anew below; without this the old one would stay beside it.
  leave();
  const int64_t own = KingData->BaseInfoData->goldId;
  const bool waits = KingData->redPointBigMap.bianjing;
  std::vector<Ref<Node>> open;
  for (int64_t area = 1; area <= kAreas; area++) {
    const auto panel = bound::as<config::parts::mapMine>(bound::child(*ui.Gold_Panel, ("Panel_" + std::to_string(area)).c_str()));
    const Row row = rowOf(area);
    const auto state = stateOf(area);
    panel->setVisible(row && state);
    if (!panel->visible()) continue;
    panel.namebkg.name->setText(row.text("name"));
    panel.countPanel.bkg.info->setText(std::to_string(state->curPersonNum) + "/" + std::to_string(state->maxPersonNum));
    panel.countPanel.bkg.info->setTextColor(goldFull(area) ? kRed : kGreen);
    panel.red_point->setVisible(false);
    // Full areas are collected too, since only the country is checked.
    if (GoldMineMayVisitable(area)) open.push_back(panel.red_point);
    if (WorldMapData->GlobalGoldData->myGoldMineId.given() && area == own) {
      mine_ = effectLoader->createEffect({.file = "res/effect_plist/jinkuang", .ani = "jinkuang", .loop = true}, panel.get()).start();
      mine_.node->setPosition({panel->size().w / 2, panel->size().h * 0.9f});
      mine_.node->setScale(row.num("oreType") == kShared ? 1 : 0.6f);
      panel.red_point->setVisible(waits);
    }
    // Gray is only a look here; the handler below is set either way.
    GoldMineBeVisitable(area) ? CTools::removeGray(*panel.city_btn) : CTools::setGray(*panel.city_btn);  // entered all the same
    panel.city_btn->onClick([area] {
      guide::done();
      Logic->enterGoldWar({{"goldMineId", area}});
    });
  }
  // The red point goes to the player's own area in the loop, or here to one open area drawn by
  // lot. With areas 2, 5 and 9 open one of the three gets it. An empty list must return first, as
  // size() - 1 would wrap around.
  if (!waits || own || open.empty()) return;
  static std::mt19937 chance{std::random_device()()};
  open[std::uniform_int_distribution<size_t>(0, open.size() - 1)(chance)]->setVisible(true);
}
}  // namespace qel::ui
