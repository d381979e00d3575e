#pragma once
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_fortressCheck_Layer.h"

namespace qel::ui {
class CGVGFortress;

/// Who stands in a fortress when it is opened, and the food there. Made once, then shown and hidden.
class CGVGFortressInfoCheck : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_fortressCheck_Layer> {
 public:
  CGVGFortressInfoCheck();
  void show(const CGVGFortress& fortress);
  void OnBtnClick(Button&) override { setVisible(false); }

 private:
  Rows<std::remove_reference_t<decltype(ui.bkgPanel.playerListPanelcell)>> rows_{ui.bkgPanel.playerListPanel, ui.bkgPanel.playerListPanelcell};
};
}  // namespace qel::ui
