/*
 * Draws a stack of friends' heads that opens and closes in timed steps. A tap on the front head
 * calls toggle, which goes from Closed or Open through Moving to the other: spread shifts the
 * heads, slide brings their panels out or back. The stacks share opened_, by which opening one
 * closes another.
 */
#include "game/Ui/MainCity/Tower/CTowerHeadView.h"

#include "engine/layout/Layouts.h"
#include "game/Tools/ResHelper.h"

namespace qel::ui {
namespace {
constexpr float kHead = 48, kOverlayInterval = 5, kStep = 0.1f;
constexpr size_t kMost = 5;

template <class Panel> void tell(Panel& panel, const Value& user) {
  panel.country->setKeepSize(true);
  panel.country->setPicture(resHelper->getCountryIconById(user["countryId"].num()));
  panel.name->setText(user["userName"].text());
  panel.VIP.Text_1->setText(user["vipLv"].toText());
}
}  // namespace

CTowerHeadItem::CTowerHeadItem(const Value& user, float side) : side_(side) {
  setSize({kHead, kHead});
  ui = layouts::add<config::ui::City::PVEtower_playerLIst_Layer>(*this);
  tell(ui.playerPanel_L, user);
  tell(ui.playerPanel_R, user);
  ui.playerPanel_L->setVisible(false);
  ui.playerPanel_R->setVisible(false);
  info_ = side > 0 ? Ref<Node>(ui.playerPanel_R) : Ref<Node>(ui.playerPanel_L);
  info_->setZ(-1);  // it comes out from behind the head
  if (!user["icon"].text().empty()) ui.player_btn.picPanel.pic->setPicture(resHelper->getHeadPic(user["icon"].text()));
}

void CTowerHeadItem::slide(bool out) {
  const float half = info_->size().w / 2;
  // With a panel 100 wide on the right side, x runs from -2 behind the head to 96 beside it.
  const Vec2 behind{kHead / 2 - side_ * (half - kHead / 2), kHead / 2}, beside = behind + Vec2{side_ * (2 * half - 2), 0};
  info_->stopActions();
  info_->setVisible(true);
  info_->setPosition(out ? behind : beside);
  info_->run(act::moveTo(kStep, out ? beside : behind));
  // Hides once the move is over; a later slide stops this first, so it can't hide a panel that is
  // coming out.
  if (!out) info_->run(act::sequence({act::delay(kStep), act::hide()}));
}

CTowerHeadView::CTowerHeadView(const std::vector<Value>& friends, Vec2 way) : way_(way) {
  setSize({kHead, kHead});
  const size_t count = std::min(friends.size(), kMost);
  for (size_t i = 0; i < count; i++) {
    // The first friend lies on top and alone takes the tap; three friends get the orders 3, 2 and
    // 1.
    items_.push_back(add(::make<CTowerHeadItem>(friends[i], way.x), int(count - i)));
    items_.back()->setPosition({kHead / 2, kHead / 2 + kOverlayInterval * way.y * float(i)});
  }
  if (!items_.empty()) items_[0]->head()->onClick([this] { toggle(); });
}

void CTowerHeadView::contractOpenedHeadView() {
  if (opened_ && opened_->state_ == Open) opened_->toggle();
}

void CTowerHeadView::toggle() {
  if (state_ == Moving) return;
  const bool open = state_ == Closed;
  if (open) contractOpenedHeadView();
  if (open) opened_ = this;
  state_ = Moving;
  if (!open)
    for (auto& item : items_) item->slide(false);
  const auto settled = [this, open] {
    state_ = open ? Open : Closed;
    if (open)
      for (auto& item : items_) item->slide(true);
  };
  // Opening spreads the heads at once and slides the panels out after 0.1 seconds. Closing gives
  // the panels 0.1 seconds to go in before the heads move together.
  run(act::sequence({act::delay(open ? 0 : kStep), act::call([this, open] { spread(open); }), act::delay(kStep), act::call(settled)}));
}

void CTowerHeadView::spread(bool open) {
  // In a stack that opens upward the third head goes from y 34 to 110.
  const float step = open ? kHead - kOverlayInterval : kOverlayInterval;
  for (size_t i = 1; i < items_.size(); i++) items_[i]->run(act::moveTo(kStep, {kHead / 2, kHead / 2 + step * way_.y * float(i)}));
}
}  // namespace qel::ui
