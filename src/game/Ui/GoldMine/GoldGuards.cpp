/*
 * Shows the player's armies that guard someone else's base and lets him call them back. show()
 * fills one row for each such army and slides the two halves of the window apart; recall() asks
 * first, then sends the request and hides the row. countMyArmy_ ties them together: it numbers the
 * rows while they are filled and tells when the last one has gone.
 */
#include "game/Ui/GoldMine/GoldGuards.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CConfirmDialog.h"

namespace qel::ui {
void showArmy(const config::parts::goldCard& card, const data::CGoldMineUserData& owner, int64_t armyType) {
  card.picbkg.pic->setPicture(resHelper->getHeadPic(owner.icon.text()));
  card.picbkg.type->setPicture(gold::typePicture(armyType));
  card.country->setPicture(resHelper->getCountryIconById(owner.countryId));
  card.name->setText(owner.userName);
  card.lv->setText("Lv." + std::to_string(owner.userLv));
  card.power->setText("战力" + std::to_string(gold::typePower(armyType, owner.power)));
}

void GoldGuards::show(const data::CGoldMineUserData& host) {
  const auto me = gold::me();
  if (!me || !GoldMineWarData->enter) return;
  for (auto& [id, army] : host.armyList) {
    // The host's list also holds armies of other users, and the panel has three rows.
    if (army->userId != me->userId || countMyArmy_ == 3) continue;
    const int row = ++countMyArmy_;
    const auto& panel = ui.Army_Panel(row);
    // The position sent with a recall is the one in the player's own record; the host's entry
    // serves only when that has none.
    const auto own = gold::myArmy(army->armyType);
    panel->setVisible(true);
    showArmy(panel.Army_btn, *me, army->armyType);
    panel.backbtn->onClick([this, row, pos = own ? int64_t(own->pos) : int64_t(army->pos)] { recall(row, pos); });
  }
  if (countMyArmy_) playAniEnter();
}

void GoldGuards::recall(int row, int64_t pos) {
  const auto answer = [this, row, pos](bool yes) {
    if (!yes) return;
    window_.sendProtocol("RecallArmy", {{"goldMineId", GoldMineWarData->goldMineId.value()}, {"myPos", pos}});
    ui.Army_Panel(row)->setVisible(false);
    // GoldHud listens for this event and redraws the army slots.
    eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
    if (--countMyArmy_) return;
    ui->setVisible(false);
    // With the guards' half hidden, the other half returns to the middle of its parent.
    other_->setPosition({other_->parent()->size().w / 2, other_->position().y});
  };
  CConfirmDialog::create({.text = "您确定要撤回军队么？", .callback = answer, .parent = &window_});
}

void GoldGuards::playAniEnter() {
  constexpr float kAway = 155, kBack = 10;
  const auto slide = [](Node& half, float way) {
    half.setOpacity(0);
    half.run(act::fadeIn(0.4f));
    // Each half overshoots by kBack and swings back, so the net way is exactly what was passed:
    // the guards' half moves -300 and then 10, which makes -290, the other 165 and then -10, which
    // makes 155.
    half.run(act::sequence({act::moveBy(0.6f, {way + (way > 0 ? kBack : -kBack), 0}), act::moveBy(0.2f, {way > 0 ? -kBack : kBack, 0})}));
  };
  ui->setVisible(true);
  slide(*ui, -2 * kAway + 20);
  slide(*other_, kAway);
}
}  // namespace qel::ui
