/*
 * Keeps the typed number as text, so that an empty display stays distinct from 0. Keys change the
 * text through show, which keeps digits_ and the label equal; finish turns it into a number, and
 * one above the limit leaves the keypad open.
 */
#include "game/Ui/Comm/CKeyBoardLayerNew.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
std::unique_ptr<CKeyBoardLayerNew> CKeyBoardLayerNew::create(int64_t initNum, int64_t leftMaxNum, Typed callbackFuc) {
  // The limit is relative here and absolute in the constructor: 5 with a leftMaxNum of 20 allows
  // 25.
  return make<CKeyBoardLayerNew>(std::to_string(initNum), leftMaxNum < 0 ? -1 : initNum + leftMaxNum, std::move(callbackFuc));
}

CKeyBoardLayerNew::CKeyBoardLayerNew(const std::string& start, int64_t most, Typed typed) : most_(most), typed_(std::move(typed)) {
  show(start == "0" ? "" : start);
}

void CKeyBoardLayerNew::show(std::string digits) {
  digits_ = std::move(digits);
  ui.bkgPanel.showbox.info->setText(digits_);
}

void CKeyBoardLayerNew::OnBtnClick(Button& sender) {
  const auto& keys = ui.bkgPanel.btn_Panel;
  if (keys.btn_sure == &sender) return finish();
  // Deleting the last digit leaves "0", so OK then reports 0 and not nothing.
  if (keys.btn_backspace == &sender) return show(digits_.size() < 2 ? "0" : digits_.substr(0, digits_.size() - 1));
  if (digits_.size() < kMaxDigits) show((digits_.starts_with('0') ? digits_.substr(1) : digits_) + sender.name().back());  // "btn_7"
}

void CKeyBoardLayerNew::finish() {
  const int64_t number = std::strtoll(digits_.c_str(), nullptr, 10);
  if (most_ >= 0 && number > most_) {
    CSystemTips::create("不能超过" + std::to_string(most_));
    return;
  }
  typed_(digits_.empty() ? std::nullopt : std::optional(number));
  remove();
}
}  // namespace qel::ui
