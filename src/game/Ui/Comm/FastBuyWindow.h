/*
 * Fills the item part of a purchase window and gives the derived windows their common steps. The
 * constructor shows item, limit and the price of one; showCost() follows a changed count, btnBuy()
 * checks the offer and sends the request, and finish() reports the count and closes the window.
 * The base class depends on Layout, so its members have to be reached through this->.
 */
#pragma once
#include "engine/Director.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/Comm/ShopOffer.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// What the two windows of the quick purchase have in common: an item, its price and its limit.
template <class Layout> class FastBuyWindow : public Screen<PopWnd, Layout> {
 public:
  /// Gets the number bought.
  using Bought = std::function<void(int64_t count)>;

 protected:
  FastBuyWindow(int64_t entId, Bought callback) : offer_(ShopOffer::of(entId)), callback_(std::move(callback)) {
    const Row config = Tools->takeEntityConfig(entId).first;
    auto& panel = this->ui.bkgPanel;
    if (const auto frame = resHelper->getItemColorPic(config.num("color")); !frame.empty()) panel.icon->setPicture(frame);
    panel.icon.pic->setPicture(resHelper->getItemByEntityId(entId));
    panel.icon.piece_mark->setVisible(Tools->isItemPieces(entId));
    panel.name.nameinfo->setText(config.text("itemName"));
    panel.name.nameinfo->setTextColor(onPaper(config.num("color")));
    panel.describ->setText(config.text("itemDesc"));
    panel.limit->setText(offer_.limitText());
    showCost(1);
  }

  void showCost(int64_t count) {
    const auto cost = offer_.cost(count);
    auto& num = this->ui.bkgPanel.cost.num;
    num->setText(cost ? std::to_string(*cost) : "--");
    // Red means the price exceeds the player's cash; an offer without a price for this count shows
    // "--" and counts as 0 here.
    num->setTextColor(cost.value_or(0) > KingData->BaseInfoData->cash ? Color{255, 0, 0} : Color{255, 255, 255});
  }

  /// Buys that many if the player can; the button waits for the answer.
  void btnBuy(int64_t count, std::function<void()> bought) {
    // If the offer refuses the count, no request goes out and bought is never called.
    if (offer_.mayBuy(count)) ask("BuyItem", {{"shopId", offer_.shopId}, {"num", count}}, std::move(bought));
  }
  void ask(const char* request, Value body, std::function<void()> done) {
    this->pay(*this->ui.bkgPanel.buy_use_btn, request, std::move(body), std::move(done));
  }
  void finish(int64_t count) {
    // The callback is a member of this window, so it runs before remove() takes the window away.
    if (callback_) callback_(count);
    this->remove();
  }

  const ShopOffer offer_;

 private:
  const Bought callback_;
};
}  // namespace qel::ui
