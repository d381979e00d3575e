#pragma once
#include <memory>

#include "game/Data/CCombatResData.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
class CCombat;

/// A combat that has ended, for the windows that show its result.
struct EndedCombat {
  std::shared_ptr<data::CCombatResData> data;
  Ref<CCombat> combat;  // the battlefield below, if it was watched

  /// Shows it once more: on the same battlefield, or on one that opens for it.
  void replay() const;
  /// Back to where it was entered, or to the screens below that wait for its end.
  void leave() const;
  /// Shows what each hero did.
  void showDetails() const;
  struct Buttons {
    Ref<Button> details, replay, leave;
  };
  /// Does what one of a result's three buttons says; the window goes with the last two.
  void press(Layer& window, const Button& sender, const Buttons& buttons) const;
  /// What the fight brought, as the screen that started it told; nothing if that was another fight.
  Value context() const;
};

/// Opens the result in the window for the combat's type, and says "OneBattleFinish".
void showResult(const EndedCombat& ended);
}  // namespace qel::ui
