/*
 * Shows a monthly and a lifetime card, each with a button to buy, a button to claim the day's
 * award, or a mark that it was claimed. refreshView() draws both from what dataCenter says of
 * them, at the start, at each onMonthCardUpdate and when a new day begins. The buttons' visibility
 * also serves as state: exit() reads it to decide about the red point.
 */
#include "game/Ui/Shop/MonthCard.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/RechargeGoods.h"
#include "game/Ui/Shop/RechargeLayer.h"

namespace qel::ui {
using namespace rechargeGoods;

static const AtStart built([] { addScreen("MonthCard", plain<MonthCard>); });

namespace {
/// Shows what a card looks like and what the player can do with it.
template <class Panel> void showCard(Panel& panel, const Row& goods, const ShopRules::MonthCard& card) {
  panel.title->setText(goods.text("name"));
  Tools->tryLoadTexture(*panel.icon_bkg.icon, goods.text("iconPath"));
  // Exactly one of the three shows: no card, a card to claim from, or a card claimed today.
  panel.buy_btn->setVisible(!card);
  panel.get_btn->setVisible(card && !card.claimedToday);
  panel.got_mark->setVisible(card && card.claimedToday);
}
}  // namespace

MonthCard::MonthCard() {
  ui.infoPanel->setTouchEnabled(true);
  listen("onMonthCardUpdate", [this] { refreshView(); });
  // claimedToday depends on the day, so the claim button has to be worked out again when the day
  // changes.
  eachDay([this] { refreshView(); });
  refreshView();
}

void MonthCard::refreshView() {
  auto& month = ui.infoPanel.month_card_Panel;
  auto& forever = ui.infoPanel.forever_card_Panel;
  const Row monthGoods = table()[kMonthCard], foreverGoods = table()[kLifetimeCard];
  const auto card = dataCenter->isMonthCardValid(kMonthCard);
  showCard(month, monthGoods, card);
  month.info->setText("每天获得" + monthGoods.text("dailyCash") + "元宝,有效期30天");
  month.empty_tip->setVisible(!card);
  month.time_count->setVisible(bool(card));
  // Without a count of days this writes 0; with no card the whole line is hidden anyway.
  month.time_count.num->setText(std::to_string(card.daysLeft.value_or(0)));
  showCard(forever, foreverGoods, dataCenter->isMonthCardValid(kLifetimeCard));
  forever.info_0->setText("每天获得" + foreverGoods.text("dailyCash") + "元宝");
}

void MonthCard::OnBtnClick(Button& sender) {
  auto& month = ui.infoPanel.month_card_Panel;
  auto& forever = ui.infoPanel.forever_card_Panel;
  const bool ofForever = forever.buy_btn == &sender || forever.get_btn == &sender;
  // This stands before the other branches, so while the lifetime card is held back neither buying
  // nor claiming it goes further than the tip.
  if (ofForever && dataCenter->hideLiftMonthCard()) return void(CSystemTips::create("敬请期待!"));
  // Buying either card leads to the recharge screen; a press on another button claims, for the
  // monthly card unless it was one of the lifetime card's.
  if (month.buy_btn == &sender || forever.buy_btn == &sender) RechargeLayer::openOn(*this);
  else pay(sender, "GainMoonCardAward", {{"rechargeId", ofForever ? kLifetimeCard : kMonthCard}});
}

/// The city's red point goes once one card was claimed today and the other has nothing to claim.
void MonthCard::exit() {
  const auto& month = ui.infoPanel.month_card_Panel;
  const auto& forever = ui.infoPanel.forever_card_Panel;
  const bool claimed = month.got_mark->visible() || forever.got_mark->visible();
  // With the monthly card claimed and no lifetime card, the event is sent. With neither card there
  // is no claimed mark, and nothing is sent.
  if (claimed && !month.get_btn->visible() && !forever.get_btn->visible()) eventManager->sendEvent("refreshRedPoint", {{"flag", false}, {"name", "yueka"}});
}
}  // namespace qel::ui
