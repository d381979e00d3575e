#pragma once
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/UiBase/Layer.h"
#include "layouts/layers/MainCityUI.h"

namespace qel::ui {
class CMainCityLayer;

/// The mission that the head-up display shows: the best completed one to be claimed, else the next one with the way to it. Beside it
/// the way to all of them, with the number of completed ones.
class MissionPanel {
 public:
  MissionPanel(Layer& hud, CMainCityLayer& city, const config::layers::MainCityUI& nodes);
  /// From now on a hand points at it now and then.
  void enter();
  /// True if the press was for it.
  bool onButton(Button& sender);

 private:
  void refreshTaskPanel();
  void refreshMissionEntry();
  void point();

  Layer& hud_;
  CMainCityLayer& city_;
  config::layers::MainCityUI::base_panel_t::taskPanel_t panel_;
  Ref<ColorText> taskText_;
};
}  // namespace qel::ui
