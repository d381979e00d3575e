#pragma once
#include "game/Ui/War/CombatResults.h"
#include "game/Ui/War/GrowthHints.h"
#include "layouts/ui/combat/combatLose.h"

namespace qel::ui {
/// The window after a lost fight against the computer. After stages, tower floors and instances it says how to get stronger.
class CCombatResultLose : public Screen<PopWnd, config::ui::combat::combatLose> {
 public:
  explicit CCombatResultLose(const EndedCombat& ended);
  void OnBtnClick(Button& sender) override;
  void exit() override;

 private:
  void follow(const ShownHint& hint);
  const EndedCombat ended_;
};
}  // namespace qel::ui
