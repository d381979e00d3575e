/*
 * Opens a building's pad in the main city, upgrades from it, waits for the upgrade window to go,
 * then shows the pad again and the city wall. A chat line is cached before the first tap.
 */
#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/CCityWall.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

static void tapBuilding(const char* panel) {
  auto* city = shown<CMainCityLayer>();
  if (!city) return;
  city->bringIntoView(*city->find(panel));
  // A frame passes between scrolling and tapping, so that the tap meets the button where
  // bringIntoView has put it.
  Director::get().frame(1);
  Director::get().touches().tap(*city->find(panel)->child("irrBtn"));
}

static void chat() {
  qel::dataCenter->cache().insert("ChatHistory", Value{{"channelType", "world"}, {"fromUserName", "孙仲谋"}, {"vip", 3}, {"context", "[@江东]子弟何在？"}});
}

// clang-format off
static const Area city("city", {
    {"pad", [] { chat(); tapBuilding("official_building_Panel"); }, isShown<CMainCityLayer>},
    {"upgrade", taps<CMainCityLayer>("levelup_btn"), isShown<CBuildingUpgradeLayer>},
    {"upgrading", taps<CBuildingUpgradeLayer>("lvup_btn"), [] { return !isShown<CBuildingUpgradeLayer>(); }},
    {"upgrading-pad", [] { tapBuilding("official_building_Panel"); }, isShown<CMainCityLayer>},
    {"wall", [] { tapBuilding("official_building_Panel"); tapBuilding("CityWall_Panel"); }, isShown<CCityWall>},
});
// clang-format on
}  // namespace walk
