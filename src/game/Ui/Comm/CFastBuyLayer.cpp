/*
 * Lets the player set a count by plus, minus or keypad and buys that many. Each change goes
 * through setCount, which keeps the count, its text and the cost in step.
 */
#include "game/Ui/Comm/CFastBuyLayer.h"

#include "engine/Format.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr int64_t kMostAtOnce = 100;  // of an item without a daily limit
}

Ref<CFastBuyLayer> CFastBuyLayer::create(int64_t entId, Bought callback) { return putOver(make<CFastBuyLayer>(entId, std::move(callback))); }

CFastBuyLayer::CFastBuyLayer(int64_t entId, Bought callback) : FastBuyWindow(entId, std::move(callback)) { setCount(1); }

void CFastBuyLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  if (panel.numPanel.add_btn == &sender) setCount(count_ + 1);
  if (panel.numPanel.minus_btn == &sender) setCount(count_ - 1);
  if (panel.numPanel.numbkg == &sender) openKeypad();
  // The count is copied, so finish gets the number that was ordered even if count_ changes before
  // the answer.
  if (panel.buy_use_btn == &sender) btnBuy(count_, [this, count = count_] { finish(count); });
}

void CFastBuyLayer::setCount(int64_t count) {
  // The upper limit is applied last: with 3 left, 5 becomes 3, and with none left the count is 0
  // rather than 1.
  count_ = std::min(std::max<int64_t>(count, 1), offer_.left().value_or(kMostAtOnce));
  ui.bkgPanel.numPanel.numbkg.num->setText(std::to_string(count_));
  showCost(count_);
}

void CFastBuyLayer::openKeypad() {
  const auto left = offer_.left();
  // An item without a daily limit has an empty optional, which doesn't equal 0, and so goes on to
  // the keypad.
  if (left == 0) return;
  const int64_t atOnce = Tools->getSysParaValue("SHOP_BUY_ONE_TIME_MAX").num();
  std::vector<CNumKeyboard::Limit> limits{{atOnce, format("每次最多购买%d个", int(atOnce))}};
  if (left) limits.push_back({*left, format("今日还可以购买%d个", int(*left))});
  putOver(this, CNumKeyboard::createLayer(count_, limits, [this](int64_t count) { setCount(count); }));
}
}  // namespace qel::ui
