#pragma once
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_fortressRecord_Layer.h"

namespace qel::ui {
class CGVGFortress;

/// The fights at a fortress until it is opened, the newest first; the player can watch his own. Made once, then shown and hidden.
class CGVGFortressInfoRecord : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_fortressRecord_Layer> {
 public:
  CGVGFortressInfoRecord();
  void show(const CGVGFortress& fortress);
  void OnBtnClick(Button&) override { setVisible(false); }

 private:
  Rows<std::remove_reference_t<decltype(ui.bkgPanel.playerListPanelcell)>> rows_{ui.bkgPanel.playerListPanel, ui.bkgPanel.playerListPanelcell};
};
}  // namespace qel::ui
