/*
 * A single window that is filled from the fortress table each time it is shown, and hidden rather
 * than removed.
 */
#pragma once
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/War/FortressWindows.h"
#include "layouts/ui/gvgCombat/WorldWar_fortressIntroduction_Layer.h"

namespace qel::ui {
/// What a fortress is good for; also before the battle. Made once, then shown and hidden.
class GVGFortressInfoIntroduction : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_fortressIntroduction_Layer> {
 public:
  // The window's own removal by touch is turned off and the mask hides it instead, so whoever
  // holds it can call show again.
  GVGFortressInfoIntroduction() : Screen([](auto& window) { window.setTouchRemove(false); }) { hidesByMask(*ui.maskPanel, *this); }
  void show(int64_t id) {
    const Row row = Tools->takeConfig("config/Data/battle/WarFortress", id);
    ui.bkgPanel.titlePanel.title->setText(row.text("fortressName"));
    ui.bkgPanel.Panel1.title->setText("特殊功能: " + row.text("des"));
    ui.bkgPanel.Panel1.name->setText(row.text("des1"));
    ui.bkgPanel.Panel2.info->setText(row.text("des2"));
    setVisible(true);
  }
  // Whichever button is pressed, the window hides.
  void OnBtnClick(Button&) override { setVisible(false); }
};
}  // namespace qel::ui
