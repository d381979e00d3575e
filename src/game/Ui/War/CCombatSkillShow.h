#pragma once
#include <functional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/combat/UI_skillName_Layer.h"

namespace qel {
class CHero;
}

namespace qel::ui {
/// The banner with a hero and the name of the skill that he fires.
class CCombatSkillShow : public Screen<Layer, config::ui::combat::UI_skillName_Layer> {
 public:
  CCombatSkillShow();
  /// Flies in from the hero's side, stays a moment and leaves; then goes on.
  void play(const CHero& hero, int64_t skillId, std::function<void()> then);
};
}  // namespace qel::ui
