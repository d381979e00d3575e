#pragma once
#include "engine/Life.h"
#include "game/Data/CCombatUnitData.h"
#include "game/Ui/War/CFighter.h"
#include "layouts/parts/fightingWall.h"

namespace qel {
class CTeam;

/// A city wall behind a side. It never acts, and falls when its strength is gone.
class CWall : public CFighter {
 public:
  CWall(std::shared_ptr<data::CCombatUnitData> data, CTeam& team, const config::parts::fightingWall& node);
  int64_t unitId() const { return data_->unitId; }
  void DoResponseAttack(const data::CActionData& loss, const Mission& mission, const CHero& attacker) override;

 private:
  void boom(const Mission& mission);

  std::shared_ptr<data::CCombatUnitData> data_;
  CTeam& team_;
  config::parts::fightingWall node_;
  Vec2 numberStart_;
  Life life_;
};
}  // namespace qel
