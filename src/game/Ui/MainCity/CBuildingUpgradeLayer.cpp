/*
 * Shows what the next level of one building brings, asks for and costs, then sends the order with
 * the chosen builder. create finds the building, and the constructor fills the window once,
 * reading the tables for level + 1; after that a click on a builder just moves the selection. Two
 * results outlive the filling: curSelect, an index into data that the frames and the request
 * share, and cost_, which refreshCost stores and upgrade hands to the shortage check.
 */
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("BuildingUpgradeLayer", CBuildingUpgradeLayer::create); });

namespace {
/// An entity's name as the conditions show it.
std::string nameOf(int64_t entId) {
  // Each kind of entity keeps its name in a column of its own, so the kind picks the column; a
  // kind without a branch here reads "unknown".
  const auto [row, kind] = dataCenter->takeEntityConfig(entId);
  if (kind == "BUILDING") return row.text("buiName");
  if (kind == "PARTY") return row.text("partyName");
  if (kind == "RESOURCE") return row.text("resName");
  if (kind == "TECH" || kind == "GUILD_TECH") return row.text("techName");
  return "unknown";
}

// Serves both condition panels. The answer of showNeed drives all three marks on each call, so the
// enough pair and the not-enough background cannot show together.
template <class Panel> void showCondition(Panel& panel, const std::string& title, int64_t have, int64_t need) {
  panel->setVisible(true);
  panel.title->setText(title);
  const bool met = showNeed(*panel.num, have, need);
  panel.enough_bkg->setVisible(met);
  panel.enough_mark->setVisible(met);
  panel.not_enough_bkg->setVisible(!met);
}
}  // namespace

// The lookup comes before the window is made, so the constructor and the refresh methods can use
// buildingData without a null check.
Created<Layer> CBuildingUpgradeLayer::create(const Value& entId) {
  auto building = dataCenter->takeBuildingByEnt(entId.num());
  if (!building) return nullptr;
  return Created<Layer>(std::unique_ptr<Layer>(::make<CBuildingUpgradeLayer>(std::move(building))));
}

// Fills the window before a builder is chosen, then draws the frame and reports to the guide last,
// when everything is in place. The strict comparison keeps the first of equally fast builders:
// idle ones with speeds 10, 12 and 12 give index 1.
CBuildingUpgradeLayer::CBuildingUpgradeLayer(CityQueries::Building building) : buildingData(std::move(building)), data(dataCenter->takeBuilderAvailable()) {
  refreshUpgradeInfo();
  refreshBuilder();
  // The fastest idle one is chosen.
  for (size_t i = 0; i < data.size(); i++)
    if (!data[i]->working() && (!curSelect || data[i]->speed > data[*curSelect]->speed)) curSelect = i;
  // If all builders are at work curSelect is still empty here: no frame shows, and upgrade will
  // refuse.
  refreshBuilderSelect();
  guide::ready();
}

void CBuildingUpgradeLayer::popActionCallBack() { guide::ready(); }

void CBuildingUpgradeLayer::refreshUpgradeInfo() {
  auto& picture = ui.infoPanel.buildingPicPanel;
  const int64_t entId = buildingData->buiEntId;
  picture.namebkg.name->setText(dataCenter->takeBuildConfig(entId).text("buiName"));
  picture.namebkg.level->setText("等级:" + std::to_string(buildingData->level));
  if (const auto file = resHelper->getBuildingImg(entId); !file.empty() && picture.building_pic->setPicture(file)) {
    const Size size = picture.building_pic->size();
    // Shrinks but does not enlarge: a longer side of 472 gives 236 / 472 = 0.5, while one of 200
    // would give 1.18 and is held at 1.
    picture.building_pic->setScale(std::min(1.f, 236 / std::max(size.w, size.h)));
  }
  refreshEffect();
  refreshLimit();
  refreshCost();
}

void CBuildingUpgradeLayer::refreshEffect() {
  struct Yield {
    int64_t entId;
    const char *first, *second;         // effect keys
    const char *title1, *title2;        // else the layout's stay
  };
  // Buildings in this table show two effects as numbers before and after; others show their
  // description. Rows without titles leave title1 and title2 null, which show below takes as a
  // sign to keep the layout's text.
  static constexpr Yield yields[] = {
      {ent::shichang, "MONEY_YIELD", "MONEY_LIMIT"},
      {ent::famuchang, "BRONZE_YIELD", "BRONZE_LIMIT"},
      {ent::guanfu, "MONEY_CAPACITY", "BRONZE_CAPACITY", "铜币上限", "木材上限"}};
  auto& panel = ui.infoPanel.levelup_effect_Panel;
  const int64_t entId = buildingData->buiEntId, level = buildingData->level;
  const auto yield = std::find_if(std::begin(yields), std::end(yields), [&](auto& row) { return row.entId == entId; });
  panel.Panel_1->setVisible(yield == std::end(yields));
  panel.Panel_2->setVisible(yield != std::end(yields));
  if (yield == std::end(yields)) return panel.Panel_1.effect1_bkg.title->setText(dataCenter->takeBuildConfig(entId).text("Desc"));
  const auto show = [&](auto& row, const char* title, const char* key) {
    const Row now = dataCenter->takeEffect(entId, level, key), next = dataCenter->takeEffect(entId, level + 1, key);
    if (title) row.title->setText(title);
    row.num_before->setText(now.text("para2"));
    // At the highest level there is no row for level + 1, so the present value is shown on both
    // sides.
    row.num_after->setText((next ? next : now).text("para2"));
  };
  show(panel.Panel_2.effect1_bkg, yield->title1, yield->first);
  show(panel.Panel_2.effect2_bkg, yield->title2, yield->second);
}

void CBuildingUpgradeLayer::refreshLimit() {
  auto& panel = ui.infoPanel.levelup_condition_Panel.condition1_Panel;
  // The conditions belong to the level to be reached: a building at level 4 reads those of level
  // 5. The first row is the one shown.
  const auto limits = dataCenter->takeEntityLimitConfig(buildingData->buiEntId, buildingData->level + 1);
  const int64_t id = limits.empty() ? 0 : limits[0].num("needEntId");  // a row may ask for nothing
  panel->setVisible(id != 0);
  if (!id) return;
  // Stays 0 if the player lacks the needed building, or if the needed entity is neither a building
  // nor chengchi, whose level comes from the city wall instead.
  int64_t level = 0;
  if (dataCenter->takeEntityType(id) == "BUILDING") {
    if (const auto building = dataCenter->takeBuildingByEnt(id)) level = building->level;
  } else if (id == ent::chengchi) {
    level = dataCenter->takeCityWall().level;
  }
  showCondition(panel, nameOf(id) + "等级", level, limits[0].num("needLevel"));
}

void CBuildingUpgradeLayer::refreshCost() {
  auto& panel = ui.infoPanel.levelup_condition_Panel.condition2_Panel;
  // Hidden first, because the loop may find no cost to show; cost_ then keeps its initial need of
  // 0.
  panel->setVisible(false);
  const auto& king = *KingData->BaseInfoData;
  // The first row other than shijian fills the panel and ends the method.
  for (auto& row : dataCenter->takeEntityConsumeConfig(buildingData->buiEntId, buildingData->level + 1)) {
    const int64_t id = row.num("needEntId");
    if (id == ent::shijian) continue;
    // What the player has is known for three currencies; for another entity it counts as 0. The
    // figures are stored because upgrade uses them again.
    cost_ = {id, id == ent::tongbi ? king.moneyNum : id == ent::mucai ? king.bronzeNum : id == ent::yuanbao ? king.cash : data::Int(0), row.num("needEntNum")};
    showCondition(panel, dataCenter->takeEntityType(id) == "BUILDING" ? "" : nameOf(id), cost_.have, cost_.need);
    return;
  }
}

void CBuildingUpgradeLayer::refreshBuilder() {
  auto& panel = ui.infoPanel.workerPanel;
  // all_of is true for an empty list, so a player without builders gets this tip as well.
  panel.none_tips->setVisible(std::all_of(data.begin(), data.end(), [](auto& builder) { return builder->working(); }));
  // The layout has four places, numbered from 1: data[0] goes to worker(1). Places beyond the end
  // of data are hidden and skipped, since there is no builder to read.
  for (size_t i = 0; i < 4; i++) {
    auto& entry = panel.worker(int(i) + 1);
    entry->setVisible(i < data.size());
    if (i >= data.size()) continue;
    const auto& builder = *data[i];
    entry.name->setText(builder.name.text());
    entry.picbkg.levelbkg.level->setText("Lv." + std::to_string(builder.level));
    entry.picbkg.pic->setKeepSize(true);
    entry.picbkg.pic->setPicture(resHelper->getHeadRectPic(builder.icon.text()));
    const int64_t seconds = dataCenter->takeBuildUpgradeTime(buildingData->buiEntId, buildingData->level + 1, builder.casBuilderId);
    entry.timebkg->setVisible(seconds > 0);  // the highest level has no next one
    entry.timebkg.info->setText(Tools->toTimeHMS(double(seconds)).text);
    entry.unusablePanel->setVisible(builder.working());
  }
}

void CBuildingUpgradeLayer::refreshBuilderSelect() {
  // An empty optional equals no index, so without a selection all four frames are hidden.
  for (size_t i = 0; i < 4; i++) ui.infoPanel.workerPanel.worker(int(i) + 1).select_frame->setVisible(curSelect == i);
}

void CBuildingUpgradeLayer::OnBtnClick(Button& sender) {
  if (ui.infoPanel.lvup_btn == &sender) return upgrade();
  // The bound by data.size() keeps curSelect a valid index, which upgrade relies on when it reads
  // data[*curSelect]. Another button leaves the selection as it was.
  for (size_t i = 0; i < data.size() && i < 4; i++)
    if (ui.infoPanel.workerPanel.worker(int(i) + 1) == &sender) curSelect = i;
  refreshBuilderSelect();
}

void CBuildingUpgradeLayer::upgrade() {
  if (!curSelect) {
    CSystemTips::create("当前没有可用建筑工！");
    return;
  }
  // Removing the window is the last step, so the guide and the request for fresh builders are
  // dealt with while it still exists.
  const auto done = [this] {
    guide::done();
    Logic->getCastleBuilders();
    remove();
  };
  // The request names the player's own building and builder by their ids, not by entity or by
  // position in the list.
  const Value body{{"casBuiId", buildingData->casBuiId.value()}, {"casBuilderId", data[*curSelect]->casBuilderId.value()}};
  pay(*ui.infoPanel.lvup_btn, "LvBuilding", body, {done, shortage({cost_}, "CBuildingUpgradeLayer")});
}
}  // namespace qel::ui
