#pragma once
#include <map>
#include <memory>
#include <vector>

#include "game/Data/CCombatResData.h"
#include "game/Ui/War/CHero.h"
#include "game/Ui/War/CWall.h"

namespace qel {
class CCommander;

/// What the battlefield's top panel shows of a side.
struct SidePanel {
  Ref<Text> name, power, now, total;
  Ref<Bar> bar;
  Ref<Node> spark;
};

/// One side of a combat: its heroes, its walls, and its panel with the troops that are left.
class CTeam {
 public:
  CTeam(std::shared_ptr<data::CCombatTeamData> data, CCommander& commander, bool isAttack);

  void initRefresh();
  /// Changes the number of troops that the panel shows.
  void updateArmyNum(int64_t change);
  /// Takes in a unit that was called into the fight.
  CHero& addHero(std::shared_ptr<data::CCombatUnitData> unit);

  CCommander& commander() const { return commander_; }
  bool isAttack() const { return isAttack_; }
  const std::map<int64_t, std::unique_ptr<CHero>>& getHeros() const { return heros_; }
  const std::vector<std::unique_ptr<CWall>>& walls() const { return walls_; }

 private:
  void updateArmyBar();

  std::shared_ptr<data::CCombatTeamData> data_;
  CCommander& commander_;
  const bool isAttack_;
  const bool isOurTeam_;
  SidePanel panel_;
  std::map<int64_t, std::unique_ptr<CHero>> heros_;
  std::vector<std::unique_ptr<CWall>> walls_;
};
}  // namespace qel
