#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WW_ALL_cityListBtn_Layer.h"

namespace qel::ui {
/// The two ways into a war city, beside it while the map is near. A touch anywhere else calls `onAway`.
class CityPad : public Screen<Layer, config::ui::worldMap::WW_ALL_cityListBtn_Layer> {
 public:
  CityPad();
  /// Shows it on both sides of that place of the screen, always in full.
  void show(Vec2 place, bool fiefWaits);
  void setFiefRedPoint(bool on) { ui.cityListBtn_Panel.fief_btn.red_point->setVisible(on); }
  void OnBtnClick(Button& sender) override;

  std::function<void()> onAway, onWar, onFief;
};
}  // namespace qel::ui
