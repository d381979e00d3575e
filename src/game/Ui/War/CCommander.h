#pragma once
#include <functional>
#include <memory>

#include "engine/Life.h"
#include "game/Data/CCombatResData.h"
#include "game/Tools/Updater.h"
#include "game/Ui/War/CTeam.h"

namespace qel {
namespace ui {
class CCombat;
class CCombatSkillShow;
}

/// Shows the recorded combat on a battlefield, an action at a time: both sides act them out. At the end the result opens.
class CCommander {
 public:
  explicit CCommander(ui::CCombat& combat);
  ~CCommander();

  /// Shows both sides as they are before the fight; the replay starts a moment later.
  void initRefresh();
  /// Ends the replay where it stands and shows the result.
  void combatFinish();
  int64_t getCombatType() const { return data_->combatType; }

  // For the sides and those who fight
  ui::CCombat& getCombatUI() const { return combat_; }
  Node& getMapNode() const { return *map_; }
  /// The fighter or wall of that id, or nothing.
  CFighter* getHeroByUId(int64_t unitId) const;
  CTeam& getTeam(bool attackers) const { return attackers ? *attackerTeam_ : *defenderTeam_; }
  /// True when somebody who still lives stands on that cell.
  bool existsHeroInPos(MapGeometry::Cell cell) const;
  /// Shows the name of the skill that a hero fires, then goes on.
  void showSkillNameAnimi(const CHero& hero, int64_t skillId, std::function<void()> then);
  void scrollMapToLeftWall();
  void scrollMapToRightWall();

 private:
  void update();
  void placeNames();
  void sendMission();
  void startRound(const Mission& mission, int64_t round);
  /// Tells the story of a stage that was never won, before or after its fight; then goes on.
  void doStory(bool after, std::function<void()> then);

  ui::CCombat& combat_;
  Ref<Node> map_;
  std::shared_ptr<data::CCombatResData> data_;
  std::vector<std::shared_ptr<data::CCombatRoundData>> rounds_;  // the record's own are made anew by the next combat
  std::unique_ptr<CTeam> attackerTeam_, defenderTeam_;
  std::weak_ptr<const data::CActionData> underWay_;
  size_t curRoundIndex_ = 0, curActionIndex_ = 0;
  bool combatFinished_ = false;
  Ref<ui::CCombatSkillShow> showSkillLayer_;
  Ticker ticker_, names_;
  Life life_;
};
}  // namespace qel
