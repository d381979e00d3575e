/*
 * Draws seven days of gifts for two offers, the login gifts and the half-price sales. SevenDays
 * does the display, and the two classes supply today, the state and awards of a day, and the way
 * to take it. A reply to enter's request leads to show, which marks the days and passes on to
 * choose for the details. The data stays in KingData and is read afresh on each drawing.
 */
#include "game/Ui/Activities/SevenDays.h"

#include <algorithm>

#include "engine/TextFile.h"
#include "game/Data/CHalfBuyData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Glow.h"

namespace qel::ui {
namespace {
constexpr int kDays = 7;
}

void SevenDays::show() {
  static const char* const kNames[] = {"一", "二", "三", "四", "五", "六", "七"};
  for (int day = 1; day <= kDays; day++) {
    auto& button = ui.daysPanel.day(day);
    button.title->setText(std::string("第") + kNames[day - 1] + "天");
    button.redPoint->setVisible(state(day) == Open);
    button.taken->setVisible(state(day) == Taken);
  }
  // chosen_ is 0 until a day is tapped; up to then the page follows today, afterwards it keeps the
  // player's choice.
  choose(chosen_ ? chosen_ : today());
}

void SevenDays::choose(int day) {
  for (int other = 1; other <= kDays; other++) {
    auto& button = ui.daysPanel.day(other);
    button->setHighlighted(other == day);
    // The day being looked at is not grey even if it is shut, so the grey has to be set or removed
    // for all seven at each choice.
    const bool shut = state(other) == Shut && other != day;
    shut ? CTools::setGray(*button) : CTools::removeGray(*button);  // it can be looked at all the same
  }
  const State now = state(day);
  auto& gift = ui.giftPanel;
  auto& cells = gift.infoPanel;
  showAwards({cells.gift_btn1, cells.gift_btn2, cells.gift_btn3, cells.gift_btn4, cells.gift_btn5}, awards(day), now == Shut || now == Open);
  // Button and mark exclude each other: shut and open days have the button, taken and past ones
  // the mark, with a tick for taken.
  gift.get_btn->setVisible(now == Shut || now == Open);
  gift.get_btn->setEnabled(now == Open);
  gift.get_btn.title->setText(words_.take);
  gift.got_mark->setVisible(now == Taken || now == Past);
  gift.got_mark.tick->setVisible(now == Taken);
  gift.got_mark.title->setText(now == Past ? "已过期" : words_.taken);
  setButtonGlow(*gift.get_btn, now == Open);
  describe(day);
}

void SevenDays::OnBtnClick(Button& sender) {
  if (ui.giftPanel.get_btn == &sender) return take(chosen_ ? chosen_ : today());
  for (int day = 1; day <= kDays; day++) {
    if (ui.daysPanel.day(day) != &sender) continue;
    const State now = state(day);
    // The tip doesn't end the handling: a shut or past day is still chosen and shown.
    if (now != Open) CSystemTips::create(now == Shut ? "活动还未开启！" : now == Taken ? words_.wasTaken : "活动已过期！");
    choose(chosen_ = day);
  }
}

void CSevenDaygift::enter() {
  sendProtocol("GetSevenDayGiftView", {}, [this] { show(); });
}

int CSevenDaygift::today() const { return std::clamp(int(KingData->SevenDayGiftData->currentDay), 1, kDays); }

SevenDays::State CSevenDaygift::state(int day) const {
  const auto& states = KingData->SevenDayGiftData->dayStatus;
  // Day 1 is entry 0. Days the list doesn't reach count as shut, and values outside the enum are
  // clamped to its ends.
  return size_t(day) <= states.size() ? State(std::clamp<int64_t>(states[size_t(day) - 1], Shut, Past)) : Shut;
}

/// A hero is shown as the card that brings him.
Awards CSevenDaygift::awards(int day) const {
  const auto packs = TextLine::split(KingData->SevenDayGiftData->dropPackIds.text(), ',');
  // One pack id per day, separated by commas; a day without one simply has no awards.
  if (size_t(day) > packs.size()) return {};
  Awards all = awardsOf(Value(packs[size_t(day) - 1]).num());
  // Looks for items whose instCur is the award's number and puts the item's id in its place;
  // awards without such an item stay as they are.
  for (auto& award : all)
    for (auto& card : Tools->takeConfigByProperty("config/Data/goods/Item", "instCur", award.entId.num)) award.entId = card["entId"];
  return all;
}

void CSevenDaygift::take(int day) {
  // The redraw waits for the answer, so the day isn't shown as taken before the claim went
  // through.
  pay(*ui.giftPanel.get_btn, "GainSevenDayAward", {{"day", day}}, [this] {
    show();
    tellActivities();
  });
}

void CHalfPriceSell::enter() {
  sendProtocol("GetHalfBuyView", {}, [this] { show(); });
}

void CHalfPriceSell::exit() {
  // Leaving the page clears the status, whether or not something was bought.
  Logic->halfBuyStatus = 0;
  tellActivities();
}

int CHalfPriceSell::today() const { return std::clamp(int(KingData->HalfBuyData->curDay), 1, kDays); }

SevenDays::State CHalfPriceSell::state(int day) const {
  const auto offer = KingData->HalfBuyData->data[day];
  // With curDay 3, day 4 is shut and an unbought day 2 is still open: offers here don't become
  // Past. The missing offer is tested first, because buyTag is read through it.
  return !offer || day > KingData->HalfBuyData->curDay ? Shut : offer->buyTag == 1 ? Taken : Open;
}

Awards CHalfPriceSell::awards(int day) const {
  Awards all;
  if (const auto offer = KingData->HalfBuyData->data[day])
    for (auto& item : offer->itemList) all.push_back({item->itemId, item->itemNum});
  return all;
}

void CHalfPriceSell::describe(int day) {
  const auto offer = KingData->HalfBuyData->data[day];
  auto& prices = ui.giftPanel.tipPanel;
  prices->setVisible(offer != nullptr);
  if (!offer) return;
  // The old price isn't in the data but is twice the present one: 50 ingots show as 100 before and
  // 50 now.
  prices.price_before->setText("原价 " + std::to_string(2 * offer->cash) + "元宝");
  prices.price_now->setText("现价 " + std::to_string(offer->cash) + "元宝");
}

void CHalfPriceSell::take(int day) {
  pay(*ui.giftPanel.get_btn, "BuyHalfItem", {{"dayNum", day}, {"activityId", KingData->HalfBuyData->activityId.value()}}, [this] { show(); });
}
}  // namespace qel::ui
