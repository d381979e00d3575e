/*
 * Builds one side's heroes and wall from the team data and keeps its panel in step with the troops
 * left. updateArmyNum changes the count in the shared data, and updateArmyBar then redraws bar,
 * numbers and spark from it. Units called in during the fight join through addHero.
 */
#include "game/Ui/War/CTeam.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCommander.h"

namespace qel {
CTeam::CTeam(std::shared_ptr<data::CCombatTeamData> data, CCommander& commander, bool isAttack)
    : data_(std::move(data)), commander_(commander), isAttack_(isAttack), isOurTeam_(data_->userId == KingData->BaseInfoData->userId),
      panel_(commander.getCombatUI().sidePanel(isAttack)) {
  // A wall is made, and its node asked for, when the data holds exactly one.
  if (data_->walls.size() == 1) {
    const auto wall = commander.getCombatUI().showWall(isAttack);
    walls_.push_back(std::make_unique<CWall>(data_->walls[0], *this, wall));
  }
  for (auto& [id, unit] : data_->units) heros_[id] = std::make_unique<CHero>(unit, *this);
}

void CTeam::initRefresh() {
  panel_.name->setText(data_->teamName);
  panel_.power->setText(std::to_string(data_->teamPower));
  panel_.bar->setFrom(isOurTeam_ ? Bar::From::Right : Bar::From::Left);
  for (auto& [id, hero] : heros_) hero->initRefresh();
  updateArmyBar();
}

void CTeam::updateArmyNum(int64_t change) {
  data_->nowArmyNum += change;
  updateArmyBar();
}

void CTeam::updateArmyBar() {
  const float percent = percentOf(double(data_->nowArmyNum), double(data_->initArmyNum));
  panel_.bar->setPercent(percent);
  // Losses may take the count below zero; the panel shows 0 then, while the data keeps the real
  // sum.
  panel_.now->setText(std::to_string(std::max<int64_t>(0, data_->nowArmyNum)));
  panel_.total->setText("/" + std::to_string(data_->initArmyNum));
  // The own bar runs out from the left, the other from the right.
  const float share = isOurTeam_ ? 1 - percent / 100 : percent / 100;
  // The bar's position is taken as its middle, hence the 0.5. At 75 percent on a bar 200 wide, the
  // own side's share is 0.25 and the spark sits 50 left of the middle; for the other side it sits
  // 50 right.
  panel_.spark->setPosition({panel_.bar->position().x + panel_.bar->size().w * (share - 0.5f), panel_.spark->position().y});
}

// A unit whose id is already there replaces the earlier one in both maps, and the earlier CHero is
// destroyed, so references to it must not be kept. The newcomer is refreshed here because
// initRefresh of the team goes over the heroes present at that time.
CHero& CTeam::addHero(std::shared_ptr<data::CCombatUnitData> unit) {
  unit->bCallNPC = true;
  data_->units.insert_or_assign(unit->unitId, unit);
  auto& hero = heros_[unit->unitId] = std::make_unique<CHero>(unit, *this);
  hero->initRefresh();
  return *hero;
}
}  // namespace qel
