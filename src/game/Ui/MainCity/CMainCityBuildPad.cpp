/*
 * Drives the menu over a tapped building: upgrade and enter, or cancel and the two ways to finish
 * early while an upgrade runs. show picks a pair of menu panels and stores entId, updateView
 * decides which of the pair is visible and where it stands, and onButton sends a click to the
 * handler that acts on entId. Screens and requests go through layer_, the city that owns the pad.
 */
#include "game/Ui/MainCity/CMainCityBuildPad.h"

#include <algorithm>

#include "game/Data/CBuildingsData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// Whether a building still rises: a question about it may be answered late.
static bool rises(int64_t casBuiId) {
  // A building that is gone, or has no finish time, no longer rises.
  const auto building = KingData->BuildingsData->buiList[casBuiId];
  return building && building->finishTime.given();
}

CMainCityBuildPad::CMainCityBuildPad(CMainCityLayer& layer) : layer_(layer) {}

bool CMainCityBuildPad::support(int64_t id) const { return std::find(supportEntIds.begin(), supportEntIds.end(), id) != supportEntIds.end(); }

void CMainCityBuildPad::show(int64_t id) {
  // Must come before the panels are reassigned below: hide works on the pair held now, and the old
  // menu would otherwise stay visible when the next building uses the other pair.
  if (showing) hide();
  auto& map = layer_.nodes().bkgPanel.mainMap;
  const bool second = id == ent::tiejiangpu || id == ent::jiaochang;
  menuOpPanel = second ? map.Building_operationMenu_Panel_0 : map.Building_operationMenu_Panel;
  menuLvPanel = second ? map.Building_levelUPingMenu_PanelPanel_0 : map.Building_levelUPingMenu_PanelPanel;
  if (support(id)) {
    showing = true;
    entId = id;
    updateView();
    // Needs updateView first, which settles both which menu is visible and its position.
    layer_.bringIntoView(menuLvPanel->visible() ? *menuLvPanel : *menuOpPanel);
  }
  // Of the buildings with a menu, famuchang is the one that completes no guide step.
  const int64_t guided[] = {ent::guanfu, ent::shuyuan, ent::tiejiangpu, ent::shichang, ent::jiaochang, ent::heishi};
  if (std::find(std::begin(guided), std::end(guided), id) != std::end(guided)) guide::done();
}

// entId and the panels are kept; updateView sees showing as false and hides both menus.
void CMainCityBuildPad::hide() {
  showing = false;
  updateView();
}

void CMainCityBuildPad::updateView() {
  // Before the first show there are no panels to work on.
  if (!menuOpPanel) return;
  const bool upgrading = showing && layer_.isUpgrading(entId);
  menuOpPanel->setVisible(showing && !upgrading);
  menuLvPanel->setVisible(upgrading);
  if (!showing) return;
  const auto& spot = layer_.buildingPanels.at(entId);
  const bool hasPoint = entId == ent::shuyuan || entId == ent::jiaochang || entId == ent::tiejiangpu;
  // The menu copies the red point of the building's name tag, so that one has to be current before
  // the menu is drawn.
  for (auto& point : {menuOpPanel.info_btn.red_point, menuLvPanel.info_btn.red_point}) point->setVisible(hasPoint && spot.namebkg.red_point->visible());
  menuOpPanel->setPosition(spot->position());
  menuLvPanel->setPosition(spot->position());
  if (!upgrading) return;
  const auto building = dataCenter->takeBuildingByEnt(entId);
  // Closes the menu once the upgrade's time is up. hide calls updateView again, but with showing
  // false that call returns before it gets here.
  if (!building || Tools->getTime() / 1000 >= building->finishTime / 1000) hide();
}

void CMainCityBuildPad::onButton(const Button& sender) {
  // The city passes on buttons it does not handle itself, so a sender that matches none of these
  // is simply ignored.
  if (menuOpPanel.levelup_btn == &sender) onBtnUpgrade();
  else if (menuOpPanel.info_btn == &sender || menuLvPanel.info_btn == &sender) onBtnEnter();
  else if (menuLvPanel.cancel_btn == &sender) onBtnCancelUpgrade();
  else if (menuLvPanel.fast_money_btn == &sender) onBtnFinishUpgrade();
  else if (menuLvPanel.fast_item_btn == &sender) onBtnItemFinishUpgrade();
}

void CMainCityBuildPad::onBtnUpgrade() {
  layer_.show("BuildingUpgradeLayer", entId);
  hide();
}

void CMainCityBuildPad::onBtnEnter() {
  switch (entId) {
    case ent::shuyuan: layer_.show("School"); break;
    case ent::shichang:
    case ent::famuchang: layer_.show("Market", entId); break;
    case ent::tiejiangpu: layer_.show("SmithyLayer"); break;
    case ent::guanfu: layer_.show("OfficialBuilding"); break;
    case ent::heishi: layer_.show("MysteryShop", true); break;
    case ent::jiaochang: {
      constexpr int kArena = 10006;
      // Leaves without hide, so the menu stays open when the arena is not yet available.
      if (!dataCenter->isOpen(kArena)) return;
      layer_.show("Arena");
      break;
    }
    default: break;
  }
  hide();
}

void CMainCityBuildPad::onBtnCancelUpgrade() {
  const auto building = dataCenter->takeBuildingByEnt(entId);
  if (!building) return;
  // The answer comes later, when the pad may stand over another building. The id is therefore
  // copied now, and rises checks at the answer that the upgrade is still running.
  const int64_t id = building->casBuiId;
  CConfirmDialog::create({.text = "取消建造会返还三分之一资源,是否确认取消?", .callback = [this, id](bool yes) {
    if (yes && rises(id)) layer_.pay(*menuLvPanel.cancel_btn, "CancelBuilding", Value{{"casBuiId", id}});
  }, .parent = &layer_});
}

void CMainCityBuildPad::onBtnFinishUpgrade() {
  const auto building = dataCenter->takeBuildingByEnt(entId);
  if (!building) return;
  // The time left, in seconds, sets the price: an end at 90000 and a present time of 30000 leave
  // 60. The price is only shown; the request carries just the building's id.
  const int64_t id = building->casBuiId, left = building->finishTime / 1000 - Tools->getTime() / 1000;
  const int64_t cost = dataCenter->takeBuildingFastBuildCoast(double(left), building->casBuilderId);
  CConfirmDialog::create(
      {.text = "是否快速完成?(消耗由当前等级建筑的剩余百分比决定)",
       .icon = resHelper->getResourceIcon(ent::yuanbao),
       .cost = std::to_string(cost),
       .callback =
           [this, id](bool yes) {
    if (yes && rises(id)) layer_.pay(*menuLvPanel.fast_money_btn, "FastBuilding", Value{{"casBuiId", id}}, [this] { hide(); });
  },
       .parent = &layer_});
}

bool CMainCityBuildPad::isRightCard(const data::CTreasure& thing, int64_t entId) {
  constexpr int kSpeedUp = 23, kAny = 231, kOffice = 232;
  const Row& item = thing.config->item;
  const int64_t kind = item.num("childType");
  // A card of kind kAny fits each building, one of kind kOffice fits guanfu alone: childType 232
  // passes for guanfu and fails for shuyuan. An entry with a count of 0 does not qualify.
  return thing.itemCount > 0 && item.num("type") == kSpeedUp && (kind == kAny || (kind == kOffice && entId == ent::guanfu));
}

void CMainCityBuildPad::onBtnItemFinishUpgrade() {
  dataCenter->takeTreasureList(layer_.life(), [this](const data::Keyed<data::CTreasure>& bag) {
    constexpr auto card = config::itemFrom::jzjsk;
    const bool some = std::any_of(bag.begin(), bag.end(), [this](auto& entry) { return isRightCard(*entry.second, entId); });
    // One fitting card is enough to open the choice; without one the player is told where such
    // cards come from.
    if (some) layer_.show("BuildUpgradeItemFinish", entId);
    else CItemFromDialog::create({.entId = card.entId, .title = card.name, .from = "CMainCityLayer"});
  });
}
}  // namespace qel::ui
