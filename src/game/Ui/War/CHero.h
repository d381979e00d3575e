#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CCombatUnitData.h"
#include "game/Tools/MapGeometry.h"
#include "game/Ui/War/CFighter.h"
#include "game/Ui/War/CombatEffects.h"
#include "layouts/ui/combat/combatMain.h"

namespace qel {
/// Figures and what shows on them are smaller than elsewhere: heroes who stand behind one another stay in sight.
inline constexpr float HERO_MODEL_SCALE = 0.8f;

class CTeam;

/// A hero with his troops on the battlefield. Acts out the actions of the record that are his, and answers those of others.
class CHero : public CFighter {
 public:
  CHero(std::shared_ptr<data::CCombatUnitData> data, CTeam& team);

  /// Comes into sight; nobody sees him before his first cell is told.
  void initRefresh();
  /// Acts out an action.
  void doMission(const Mission& mission);

  /// His name is as large on a map that is drawn smaller. Whoever stands high up has it before him: over `top` lie the bars of both sides.
  void placeName(float top, float scale);
  void showHPBar() override;
  void DoResponseAttack(const data::CActionData& loss, const Mission& mission, const CHero& attacker) override;
  /// Lasting effects have a round less to go.
  void updateBuff();

  const data::CCombatUnitData& data() const { return *data_; }
  const std::string& name() const { return data_->name.text(); }
  bool checkIsLive() const { return isLive_; }
  std::optional<MapGeometry::Cell> getCurPos() const { return curPos_; }
  bool isAttackSide() const;
  bool hasSkillBySkillName(std::string_view name) const;

 private:
  // The actions, by their names in the record
  void DoInitPosAction(const Mission& mission);
  void DoMoveAction(const Mission& mission);
  void DoAttackAction(const Mission& mission);
  void DoFireSkillAction(const Mission& mission);
  void DoLianJiStartAction(const Mission& mission);
  void DoLianJiEndAction(const Mission& mission);
  void DoEndSkillFireAction(const Mission& mission);
  void DoAddHpAction(const Mission& mission);
  void DoLostHpAction(const Mission& mission);
  void DoAddDotEffectAction(const Mission& mission);
  void DoDesDotEffectAction(const Mission& mission);
  void DoAddSkillEffectAction(const Mission& mission);
  void DoRemoveSkillEffectAction(const Mission& mission);

  void walkWhenFree(const Mission& mission, int tries);
  void walk(const Mission& mission);
  /// Plays a blow or a skill; `landed` runs once, when it lands or at the latest when its animation ends.
  void playBlow(const char* animation, std::function<void()> landed);
  void land();
  void skillLands(const Mission& mission);
  /// What a skill does to this one.
  void beSkilled(const data::CActionData& result, int64_t skillId, const Mission& mission);
  /// Troops go, and he with the last of them.
  void lose(const data::CActionData& loss, const Mission& mission);
  /// Changes the troops: number, bar and the side's total.
  void HpModify(int64_t change, int64_t type, std::function<void()> then = {});
  void showNumber(int64_t change, int64_t type);
  /// Whom his losses drive on is red while his troops aren't whole.
  void showRage();
  void dead(const Mission& mission);
  void onSkeleton(const SkeletonEvent& event);

  // Effects
  Ref<Skeleton> FireEffect(const EffectNodeInfo& effect, bool beHit);
  void fireOnMap(const MapSkill& skill, const Mission& mission);
  std::optional<Vec2> placeOnMap(const MapSkill& skill, const Mission& mission) const;
  Ref<Skeleton> startEffect(const EffectNodeInfo& effect, Node& parent, Vec2 place, int z, bool turned, bool beHit);
  void showEffectPic(const Row& effect);
  void checkDelayYuXueAction();
  std::vector<CHero*> holdersAround(std::string_view skill) const;

  void play(const std::string& animation);
  void stand(float blendSeconds = 0);
  std::string facing(std::string_view animation) const { return std::string(animation) + (direction_ == 1 ? "01" : "02"); }
  CHero* heroOf(int64_t unitId) const;
  /// Calls it so many frames later, unless the battlefield is gone by then.
  void doLater(double frames, std::function<void()> f) const;

  struct Buff {
    int64_t round;
    Ref<Skeleton> node;
  };

  std::shared_ptr<data::CCombatUnitData> data_;
  CTeam& team_;
  config::ui::combat::combatMain::UIPanel_t::heroPanel_t node_;
  Ref<Skeleton> skeletonNode_, doingActionEffectNode_;
  std::optional<MapGeometry::Cell> curPos_;
  int direction_ = 1;  // 1 looks to the right, 2 to the left
  bool isLive_ = true, attacking_ = false;
  std::function<void()> landed_;
  std::vector<Mission> dying_;  // actions that end with his death
  std::map<int64_t, Buff> buffMap_;
  int64_t delayDoYuXueActionHp_ = 0;
  Vec2 numberStart_, nameStart_;
  int barShown_ = 0, numbersShown_ = 0;
  Life life_;
};
}  // namespace qel
