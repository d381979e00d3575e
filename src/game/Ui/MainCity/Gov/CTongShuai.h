#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_Army_CommLayer.h"

namespace qel::ui {
/// The armies and siege engines of the player's country, for those who don't give them out.
class CTongShuai : public Screen<PopWnd, config::ui::gov::govPost_Army_CommLayer> {
 public:
  CTongShuai();
  void OnBtnClick(Button& /*sender*/) override { remove(); }

 private:
  void ask();
  void refresh(const Value& view);
};
}  // namespace qel::ui
