#pragma once
#include "game/Ui/SignUp/PassWar.h"
#include "game/Ui/SignUp/WarList.h"
#include "game/Ui/SignUp/WarPreview.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// The country war as the city sees it, on two tabs: the wars for cities ("WW"; between them what comes next) and the one at the
/// pass ("HLG"). It follows the periods of the war day.
class CGvGShortCut : public Screen<PopWnd, config::ui::worldMap::WW_OnAirList_Layer> {
 public:
  explicit CGvGShortCut(const Value& fromBtn);
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  void handleEvent();

  bool pass_;
  PassWar HLG_;
  WarList list_;
  WarPreview preview_;
};
}  // namespace qel::ui
