/*
 * Lets the player set an amount from 0 to what he holds and donates it. The text field is the only
 * place where the amount is kept: the buttons read it, change it and write it back through show,
 * and donate reads it afresh and checks it more strictly.
 */
#include "game/Ui/MainCity/Guild/CGuildTally.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
CGuildTally::CGuildTally(int64_t held) : held_(held) {
  ui.bkgPanel.num->setText(std::to_string(held));
  show(0);
}

void CGuildTally::show(int64_t count) { ui.bkgPanel.numPanel.TextField_1->setText(std::to_string(std::clamp<int64_t>(count, 0, held_))); }

void CGuildTally::donate(Button& sender) {
  const std::string& text = ui.bkgPanel.numPanel.TextField_1->text();
  // Digits only, so an empty field, "-3" or "1.5" becomes 0 and is refused.
  const bool whole = !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  const int64_t count = whole ? Value(text).num() : 0;
  if (count < 1 || count > held_) {
    CSystemTips::create(count < 1 ? "请输入正确的数字" : "您的虎符数量不足");
    return;
  }
  pay(sender, "DonateHuFu", {{"huFuNum", count}}, [this] {
    CSystemTips::create("捐献成功");
    sendProtocol("GetMyGuildData");
    remove();
  });
}

void CGuildTally::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel.numPanel;
  const int64_t count = Value(panel.TextField_1->text()).num();
  if (panel.btn_minus == &sender) show(count - 1);
  else if (panel.btn_plus == &sender) show(count + 1);
  else if (panel.all_btn == &sender) show(held_);
  else if (ui.bkgPanel.cancel_btn == &sender) remove();
  else donate(sender);
}
}  // namespace qel::ui
