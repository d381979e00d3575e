#pragma once
#include "game/Ui/SignUp/WarList.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui::onAir {
/// The wars for cities on a window of their own, with a tab for each of five countries.
class CGvGShortCut : public Screen<PopWnd, config::ui::worldMap::WW_OnAirList_Layer> {
 public:
  CGvGShortCut();
  void enter() override { list_.GetCountryWarList(); }
  void exit() override { sendProtocol("ExitCountryWarShortcut"); }
  void OnBtnClick(Button& sender) override;

 private:
  void showPeriod();

  WarList list_;
};
}  // namespace qel::ui::onAir
