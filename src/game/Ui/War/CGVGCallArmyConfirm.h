#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/War/CGVGCombat.h"
#include "layouts/ui/gvgCombat/WorldWar_countryArmy_confirm_Layer.h"

namespace qel::ui {
/// Asks before the national army is called.
class CGVGCallArmyConfirm : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_countryArmy_confirm_Layer> {
 public:
  explicit CGVGCallArmyConfirm(CGVGCombat& combat) : combat_(combat) {}
  void OnBtnClick(Button& sender) override {
    if (ui.bkgPanel.ok_btn == &sender) combat_.clickCallArmyBtn();
    remove();
  }

 private:
  CGVGCombat& combat_;  // it stands on it
};
}  // namespace qel::ui
