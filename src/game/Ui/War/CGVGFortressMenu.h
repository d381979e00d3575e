#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_fortressMenu_Layer.h"

namespace qel::ui {
class CGVGFortress;

/// What the player can do with a fortress, around it. Made once and shown for each.
class CGVGFortressMenu : public Screen<Layer, config::ui::gvgCombat::WorldWar_fortressMenu_Layer> {
 public:
  CGVGFortressMenu();
  void show(CGVGFortress& fortress);
  /// Looks again at what can be done, since the war has gone on.
  void updateState();
  void hide();
  void OnBtnClick(Button& sender) override;

 private:
  enum class Action { NONE, MOVE, TRANS_FOOD, RESUME_ARMY, ATTACK };
  Action checkActionType();
  void clickAction();

  int64_t fortressId_ = 0;  // a new battle makes the fortresses anew
  Action actionType_ = Action::NONE;
  bool showUnloadBtn_ = false;
};
}  // namespace qel::ui
