#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Recharge/first_buy.h"

namespace qel::ui {
/// The gift for the first recharge: the way to it, then its claim.
class FirstBuy : public Screen<PopWnd, config::ui::Recharge::first_buy> {
 public:
  FirstBuy();
  void OnBtnClick(Button& sender) override;

 private:
  void refreshState();
};
}  // namespace qel::ui
