/*
 * Draws the goods of the server's last view into the layout's slots and counts down to when they
 * change. askView() fetches the view, show() draws it and sets deadline_, and onSecond() updates
 * the times and, once deadline_ has passed, either ends the sale or asks again. A slot's place
 * ties together its goods, its sold_ flag, its noble level and the position sent when buying.
 */
#include "game/Ui/Shop/LimitSaleLayer.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/Goods.h"

namespace qel::ui {
static const AtStart built([] { addScreen("LimitSaleLayer", plain<LimitSaleLayer>); });

LimitSaleLayer::LimitSaleLayer() {
  ui.bkgPanel->setVisible(false);
  for (Node* node : ui.bkgPanel.item_Panel->childList()) slots_.push_back(bound::as<Slot>(*node));
  registerCmd("GetActivityStatusRes", [this](const CSockMessage& status) {
    if (status.body.has("discountShopStatus") && status.body["discountShopStatus"].num() == 0) endSale();
  });
  // The answer runs show(), which reads the player's noble level again and so opens slots newly
  // reached.
  registerCmd("VipEvent", [this] { askView(); });
  // Without this a request that timed out could leave asking_ set, and askView() would then send
  // nothing more.
  listen("NET_MSG_TIMEOUT", [this] { asking_ = false; });
  counter([this] { onSecond(); }, CUpdater::framePerSec());
}

void LimitSaleLayer::enter() { askView(); }

/// One request at a time; where the answer still names a time that is past, the next one waits three seconds.
void LimitSaleLayer::askView() {
  if (asking_) return;
  asking_ = true;
  const auto answered = [this] {
    asking_ = false;
    // Server times are in milliseconds, so this is three seconds.
    askAgain_ = Tools->getTime() + 3000;
  };
  sendProtocol("GetDiscountShopView", Value::table(), MessageHandler([=, this](const CSockMessage& reply) {
    answered();
    view_ = reply.body;
    sold_.clear();
    for (auto& item : view_["itemList"].items()) sold_.push_back(item["status"].num() == 1);
    ui.bkgPanel->setVisible(true);
    show();
  }, answered));
}

void LimitSaleLayer::show() {
  // This must come before refreshTimes(), which may bring the deadline forward. The slots are
  // drawn in between because refreshTimes() reads from their frames which ones are bought.
  deadline_ = view_["nextFreshTime"].num();
  for (size_t i = 0; i < slots_.size(); i++) drawSlot(i);
  refreshTimes();
}

void LimitSaleLayer::drawSlot(size_t i) {
  auto& slot = slots_[i];
  slot->setVisible(i < sold_.size());
  // A slot beyond the server's list ends here, before its missing goods would be read.
  if (!slot->visible()) return;
  const Value& goods = view_["itemList"].at(i);
  const auto levels = dataCenter->takeConfigSysParam("DISCOUNT_SHOP_VIP_LIMIT").ids("paraValue");
  const auto reached = [&](size_t k) { return k < levels.size() && KingData->BaseInfoData->vipLv >= levels[k]; };
  // With limits 1, 3, 5 and a player at level 3, slots 0 and 1 are open and slot 2 is next: its
  // goods show, with the level that opens it. A slot 3 would have no limit and stay a mystery.
  const bool open = reached(i), next = !open && i < levels.size() && (i == 0 || reached(i - 1)), known = open || next;
  const int64_t entId = goods["itemId"].num();
  const Row item = Tools->takeEntityConfig(entId).first;
  slot.name->setText(known ? item.text("itemName") : "神秘商品");
  slot.item.icon->setVisible(known);
  slot.item.num->setVisible(known);
  slot.item.piece_mark->setVisible(false);
  slot.item.locked_mark->setVisible(!known);
  if (known) Tools->loadItemAndTips(*slot.item, entId, goods["itemNum"].num());
  slot.price_before.num->setText(goods["orgCash"].toText());
  slot.price_after.num->setText(goods["cash"].toText());
  slot.cannot_buy_tip->setVisible(!open);
  slot.cannot_buy_tip->setText(next ? "贵族" + std::to_string(levels[i]) + "开启" : "未开启");
  const bool buying = Tools->getTime() < view_["buyLimitTime"].num();
  slot.buy_frame->setVisible(open && sold_[i]);
  slot.buy_btn->setVisible(open && !sold_[i]);
  setUsable(*slot.buy_btn, buying, "primary");
  slot.buy_btn.info->setText(buying ? "立即购买" : "不可购买");
}

/// Until the buying time ends, or until new goods come.
void LimitSaleLayer::refreshTimes() {
  const int64_t now = Tools->getTime(), buyLimitTime = view_["buyLimitTime"].num();
  for (size_t i = 0; i < sold_.size() && i < slots_.size(); i++) {
    const bool buying = now < buyLimitTime && !slots_[i].buy_frame->visible();
    const int64_t until = buying ? buyLimitTime : view_["nextFreshTime"].num();
    // One slot still on sale is enough to move the deadline to the end of the buying time. If all
    // are bought, it stays at the next refresh.
    if (buying) deadline_ = buyLimitTime;
    auto& time = slots_[i].time_CD;
    time.title->setText(buying ? "抢购剩余:" : "下次刷新:");
    time.info->setText(Tools->toTimeHMS(double(std::max<int64_t>(until - now, 0)) / 1000).text);
    for (auto& text : {time.title, time.info}) text->setTextColor(buying ? Color{255, 255, 255, 250} : Color{255, 36, 21});
  }
}

void LimitSaleLayer::onSecond() {
  if (!ui.bkgPanel->visible() || ended_) return;
  refreshTimes();
  if (Tools->getTime() < deadline_) return;
  // If the sale ends no later than the next refresh, no new goods will come, so the passed
  // deadline closes it.
  if (view_["endTime"].num() <= view_["nextFreshTime"].num()) endSale();
  else if (Tools->getTime() >= askAgain_) askView();
}

void LimitSaleLayer::endSale() {
  // Both the server's status and the clock can lead here; the exchange lets only the first one
  // open the dialog.
  if (std::exchange(ended_, true)) return;
  CConfirmDialog::create({.text = "限时特惠活动已结束,请关闭界面！", .callback = [this](bool) { remove(); }, .parent = this});
}

void LimitSaleLayer::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < slots_.size(); i++)
    if (slots_[i].buy_btn == &sender)
      pay(sender, "BuyDiscountItem", {{"pos", int64_t(i) + 1}, {"actId", view_["actId"]}}, [this, i] {
        // The purchase is marked here without asking for a new view. The check is for a shorter
        // list that may have come while paying, and show() then works out the deadline anew.
        if (i < sold_.size()) sold_[i] = true;
        show();
      });
}
}  // namespace qel::ui
