/*
 * Lists what the heroes of one side did in a fight, with a tab for each side. Both tabs rebuild
 * the same list from the shared fight data, attackers first, and each row joins a unit's counters
 * with pictures looked up in the config tables.
 */
#include "game/Ui/War/CCombatDetailInfo.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
constexpr int kPlayersHero = 1;

CCombatDetailInfo::CCombatDetailInfo(std::shared_ptr<data::CCombatResData> data) : data_(std::move(data)) { refresh(true); }

void CCombatDetailInfo::refresh(bool attackers) {
  auto& tabs = ui.infoPanel.TagPanel;
  chooseTab(std::array<Ref<Button>, 2>{tabs.self_btn, tabs.enemy_btn}, attackers ? 0 : 1);
  // Cells are appended, so without this the other side's rows would stay above the new ones.
  ui.infoPanel.heroPanel->clear();
  const auto& side = attackers ? *data_->attacker : *data_->defender;
  // A side with teamType 0 lists only its units of the player's kind; with another teamType every
  // unit gets a row.
  for (auto& [id, unit] : side.units)
    if (side.teamType != 0 || unit->unitType == kPlayersHero) addCell(*unit);
}

void CCombatDetailInfo::addCell(const data::CCombatUnitData& unit) {
  const bool players = unit.unitType == kPlayersHero;
  // A unit that is not a player's carries an id of the NPCHero table, which names the SysHero it
  // looks like; a player's heroId is used as the SysHero id directly.
  const int64_t kind = players ? int64_t(unit.heroId) : Tools->takeConfig("config/Data/battle/NPCHero", unit.heroId).num("sysHeroId");
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", kind);
  auto cell = ui.infoPanel.heroPanel->append(ui.infoPanel.hero);
  cell.headpicbkg->setPicture(resHelper->getHeroCommJueSeBkgIconByEvaluate72(hero.num("evaluate")));
  cell.headpicbkg.pic->setPicture(resHelper->getHeroListHeadIcon(kind));
  cell.headpicbkg.soldiers->setPicture(Tools->takeConfig("config/Data/battle/Army", hero["armyEntId"]).text("iconPath") + ".png");
  cell.name->setText(unit.name);
  cell.hit_comm->setText(std::to_string(unit.commonDpsHurt));
  cell.hit_skill->setText(std::to_string(unit.skillDpsHurt));
  cell.skill_count->setText(std::to_string(unit.skillFireNum));
  cell.HP_regain->setText(std::to_string(unit.addArmyNum));
  cell.HP_lost->setText(std::to_string(unit.totalHurt));
}

void CCombatDetailInfo::OnBtnClick(Button& sender) {
  if (ui.infoPanel.backBtn == &sender) remove();
  else refresh(ui.infoPanel.TagPanel.self_btn == &sender);
}
}  // namespace qel::ui
