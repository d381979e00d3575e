/*
 * Keeps the typed number as an integer and updates the display through setValue. On OK the limits
 * are tried in the given order: the first one exceeded shows its text and the keypad stays open,
 * otherwise the callback gets the number and the keypad is removed.
 */
#include "game/Ui/Comm/CNumKeyboard.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
std::unique_ptr<CNumKeyboard> CNumKeyboard::createLayer(int64_t value, std::vector<Limit> limits, std::function<void(int64_t)> finishCb) {
  return make<CNumKeyboard>(value, std::move(limits), std::move(finishCb));
}

CNumKeyboard::CNumKeyboard(int64_t value, std::vector<Limit> limits, std::function<void(int64_t)> finishCb)
    : limits_(std::move(limits)), finishCb_(std::move(finishCb)) {
  setValue(value);
}

void CNumKeyboard::setValue(int64_t value) {
  value_ = value;
  ui.bkgPanel.showbox.info->setText(std::to_string(value));
}

void CNumKeyboard::OnBtnClick(Button& sender) {
  const auto& keys = ui.bkgPanel.btn_Panel;
  if (keys.btn_sure == &sender) return finish();
  if (keys.btn_backspace == &sender) return setValue(value_ / 10);
  // 42 and "btn_7" give 427. Ten digits at most keep the product well within int64_t.
  if (std::to_string(value_).size() < MaxBits) setValue(value_ * 10 + (sender.name().back() - '0'));  // "btn_7"
}

void CNumKeyboard::finish() {
  for (auto& limit : limits_)
    if (value_ > limit.value) {
      CSystemTips::create(limit.tips);
      return;
    }
  finishCb_(value_);
  remove();
}
}  // namespace qel::ui
