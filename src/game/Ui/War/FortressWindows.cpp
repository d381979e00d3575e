/*
 * Gathers what the windows of a fortress have in common: a soldier's merit, the list of known
 * soldiers and the head with its state. The head counts its soldiers through soldiersIn, so its
 * number can be lower than that of the fortress's userIds.
 */
#include "game/Ui/War/FortressWindows.h"

#include "game/Logic/Constants.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/War/CGVGCommander.h"

namespace qel::ui {
WarMerit meritOf(const data::CGVGWarUnitData& unit) {
  switch (unit.troopType) {
    case GVG::TroopType::QI_XIE_YING: return {"攻城", "WorldWar_gongcheng_i.png", unit.totalOccupy};
    case GVG::TroopType::ZI_ZHONG_YING: return {"运粮", "WorldWar_yunliang_i.png", unit.totalFood};
    // Every troop type but the two above is measured by its wins.
    default: return {"杀敌", "WorldWar_shadi_i.png", unit.totalWin};
  }
}

std::vector<const CGVGSoldier*> soldiersIn(const CGVGFortress& fortress) {
  std::vector<const CGVGSoldier*> soldiers;
  for (const int64_t userId : fortress.data->userIds)
    if (const auto soldier = GVGCommander->getSoldierByUserid(userId)) soldiers.push_back(soldier);
  return soldiers;
}

void showFortress(const config::parts::fortressTitle& title, const config::parts::fortressHead& ui, const CGVGFortress& fortress) {
  const auto& state = *fortress.data;
  const int64_t country = GVGCommander->getCountryId(state.group);
  title.country->setVisible(country > 0);
  title.country->setPicture(resHelper->getCountryIconById(country));
  title.fortressName->setText(fortress.name());
  const size_t soldiers = soldiersIn(fortress).size();
  ui.pic->setPicture("WW_fortress_" + std::to_string(fortress.id()) + ".png");
  // 300 of 1200 gives 25. A maxHp of 0 gives an empty bar instead of a division by zero.
  ui.HPBarbkg.HPBar->setPercent(state.maxHp > 0 ? 100 * float(state.hp) / float(state.maxHp) : 0);
  ui.hp->setText(std::to_string(state.hp) + "/" + std::to_string(state.maxHp));
  ui.country1_count->setVisible(soldiers > 0);
  ui.country1_count.country->setPicture(resHelper->getCountryIconById(country));
  ui.country1_count.count->setText(std::to_string(soldiers));
  // Whether food shows depends on the commander's answer for this fortress, not on the amount, so
  // "0" can appear.
  ui.food_count->setVisible(GVGCommander->getIfCanResumeArmy(fortress.id()));
  ui.food_count.count->setText(std::to_string(state.food) + "吨");
}
}  // namespace qel::ui
