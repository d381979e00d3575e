/*
 * Popup that names three troop types from CityWarInfo and hands the pressed one to its callback.
 */
#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/War/CityWarInfo.h"
#include "layouts/ui/UITempWarEntry/test_WWselectArmy_Layer.h"

namespace qel::ui {
/// The choice of a troop type for a test war.
class SelArmy : public Screen<PopWnd, config::ui::UITempWarEntry::test_WWselectArmy_Layer> {
 public:
  explicit SelArmy(std::function<void(int type)> callback) : callback_(std::move(callback)) {
    for (int type = 1; type <= 3; type++) ui.infoPanel.armyPanel(type).info->setText(CityWarInfo::armyName(type));
  }
  void OnBtnClick(Button& sender) override {
    // Buttons are compared by address; any other one matches no type, so the window closes without
    // calling back.
    for (int type = 1; type <= 3; type++)
      if (ui.infoPanel.armyPanel(type).btn == &sender) callback_(type);
    remove();
  }

 private:
  std::function<void(int)> callback_;
};
}  // namespace qel::ui
