#pragma once
#include <optional>
#include <string>

#include "engine/Geometry.h"
#include "game/Tools/Table.h"

namespace qel {
/// What shows with a blow, a skill or what a skill leaves behind: a figure of light, and where it stands on whom.
struct EffectNodeInfo {
  std::string file;                            // of the figure, "" for none
  std::optional<Vec2> posRatioAtk, posRatioDef;  // shares of the fighter's panel, on who acts and on who is hit
  int64_t coordinate = 0;                      // turns with the fighter: 1 mirrored and along the field, 2 mirrored
  Row result;                                  // of what stays on a unit: its row
  bool lasts = false;
  double delay = 0;                            // more frames until it starts
};
EffectNodeInfo attackEffect(int64_t heroId);
EffectNodeInfo skillEffect(int64_t skillId);
EffectNodeInfo resultEffect(int64_t effId);

/// Skills whose impact shows once on the ground instead of on each target.
struct MapSkill {
  enum Where { AmongEnemies, AtFirstTarget, AmongFriends };
  const char* name;
  bool withCast;  // begins with the caster's gesture, not when it lands
  Where where;
  double delay;
};
const MapSkill* mapSkill(int64_t skillId);

/// Skills that answer each death: what shows on the dying, then on everybody who has the skill.
struct DeathSkill {
  const char* name;
  int64_t onDying, onHolders;
  double delay;
  bool heals;  // brings the troops that were held back for it
};
extern const DeathSkill kDeathSkills[2];

/// Shows on whoever has the skill of that name with each loss of troops.
inline constexpr char kLossSkill[] = "丈八蛇矛";
inline constexpr int64_t kLossEffect = 240103;
/// True for effects whose troops come with the next death.
bool isHeldBack(int64_t effId);
}  // namespace qel
