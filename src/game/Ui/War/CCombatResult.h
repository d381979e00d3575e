#pragma once
#include "game/Ui/War/CombatResults.h"
#include "layouts/ui/combat/combatWin.h"

namespace qel::ui {
/// The window after a won fight against the computer: what it brought, and how the king rises by it.
class CCombatResult : public Screen<PopWnd, config::ui::combat::combatWin> {
 public:
  explicit CCombatResult(const EndedCombat& ended);
  void OnBtnClick(Button& sender) override;
  void enter() override;
  void exit() override;

 private:
  void refreshKing(const Value& context);
  void updateExp(int64_t level, int64_t honor);
  void rise(int64_t from);

  const EndedCombat ended_;
};
}  // namespace qel::ui
