#pragma once
#include <memory>

#include "game/Data/CActionData.h"

namespace qel {
class CHero;

/// An action of the record under way. Whoever still has something to show for it holds a copy; when the last one goes, the action is
/// done and the replay goes on. So nothing in a record can stop it.
using Mission = std::shared_ptr<const data::CActionData>;

/// Whoever can be hit: a hero with his troops, or a wall.
class CFighter {
 public:
  virtual ~CFighter() = default;
  /// Shows how much strength is left.
  virtual void showHPBar() {}
  /// Is hit by an attacker.
  virtual void DoResponseAttack(const data::CActionData& loss, const Mission& mission, const CHero& attacker) = 0;
};
}  // namespace qel
