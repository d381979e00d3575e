#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Recharge/month_card_buy.h"

namespace qel::ui {
/// The month card and the lifetime card: a way to buy them, and today's ingots.
class MonthCard : public Screen<PopWnd, config::ui::Recharge::month_card_buy> {
 public:
  MonthCard();
  void OnBtnClick(Button& sender) override;
  void exit() override;

 private:
  void refreshView();
};
}  // namespace qel::ui
