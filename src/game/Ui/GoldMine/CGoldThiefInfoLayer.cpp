/*
 * Shows a brigands' camp from its user record and its config row, and offers the ways to act on
 * it. The constructor fills the fixed parts once; countArmies fills the numbers and runs again
 * whenever a recovery countdown ends. The buttons mark the range, put the drops over this window,
 * call the guild, or go on to the choice of an army if the user's base is near enough.
 */
#include "game/Ui/GoldMine/CGoldThiefInfoLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldThiefDrop.h"
#include "game/Ui/GoldMine/GoldVisit.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
// Sets the opener at start, so CGoldPlayer::onClick can open this window without knowing its
// class. An id that gold::user doesn't find opens nothing.
static const AtStart joined([] {
  goldWindows::thief = [](int64_t userId) {
    if (const auto camp = gold::user(userId)) goldWindows::open<CGoldThiefInfoLayer>(camp);
  };
});

namespace {
std::string minutes(double seconds) { return Tools->toTimeMS(seconds).text; }
}  // namespace

CGoldThiefInfoLayer::CGoldThiefInfoLayer(gold::User camp)
    : camp_(std::move(camp)), config_(Tools->takeConfig("config/Data/battle/GoldBrigandNpc", int64_t(camp_->goldNpcId))) {
  const auto& panel = ui.bkgPanel.bkg;
  panel.infoPanel.flag->setPicture(config_.num("lv") == 1 ? "gold_camp_1.png" : "gold_camp_2.png");
  panel.infoPanel.army_name->setText(config_.text("lv") + "级" + camp_->userName.text());
  const auto& leaves = panel.infoPanel.run_away_CD;
  // The callback takes its own copy of the panel handle, since it runs after the constructor's
  // locals are gone.
  countDown(*leaves.info, camp_->nextStsTime, [leaves] { leaves->setVisible(false); }, minutes);
  panel.btnPanel.callPK_btn->setVisible(KingData->BaseInfoData->guildId != 0);
  panel.btnPanel.PK_btn.cost.info->setText(gold::getGoldMineConfig().text("npcArmyOutCost"));
  countArmies();
}

/// Of the outer and the inner armies: those that are fit, and when the next hurt one recovers.
void CGoldThiefInfoLayer::countArmies() {
  constexpr int64_t kOuter = 1;
  // Index 0 is the inner group and 1 the outer, because the bool below serves as index.
  int64_t fit[2] = {}, recovers[2] = {};
  for (auto& [id, army] : camp_->armyList) {
    const bool outer = army->atkType == kOuter;
    // Zero means no hurt army so far, so the first time is taken as it is and later ones by
    // minimum: 500, then 300, leaves 300.
    if (gold::isSeriousInjury(*army))
      recovers[outer] = recovers[outer] ? std::min<int64_t>(recovers[outer], army->zhongShangTime) : int64_t(army->zhongShangTime);
    fit[outer] += gold::isReady(*army);
  }
  const auto& panel = ui.bkgPanel.bkg.infoPanel;
  // The config holds the total and the outer share: with armyNum 10 and atkArmyNum 4, six are
  // inner.
  const int64_t outer = config_.num("atkArmyNum"), inner = config_.num("armyNum") - outer;
  panel.out_live.info->setText(std::to_string(fit[1]) + "/" + std::to_string(outer));
  panel.inside_live.info->setText(std::to_string(fit[0]) + "/" + std::to_string(inner));
  // The order must match the index of the arrays above, inner first.
  const Ref<Text> labels[] = {panel.inside_live.CD, panel.out_live.info_0};
  for (int group = 0; group < 2; group++) {
    labels[group]->setVisible(recovers[group] > 0);
    // When the earliest recovery is due, everything is counted anew, which also starts the
    // countdown for the next hurt army.
    if (recovers[group]) countDown(*labels[group], recovers[group], [this] { countArmies(); }, minutes);
  }
}

void CGoldThiefInfoLayer::attack() {
  // Out of range, the window stays open behind the tip.
  if (!goldMap->isWithinThief(camp_->pointId, config_.num("radius"))) return void(CSystemTips::create("请迁到" + camp_->userName.text() + "范围内，再去讨伐!"));
  goldWindows::selectArmy(goldMineWar->getTileManager().getTileData(camp_->pointId));
  remove();
}

void CGoldThiefInfoLayer::OnBtnClick(Button& sender) {
  const auto& buttons = ui.bkgPanel.bkg.btnPanel;
  if (buttons.range_btn == &sender) {
    goldMap->showRange(camp_->pointId, config_.num("radius"), GOLD::MAP_GID::FRAME_CONFLICT);
    remove();
  } else if (buttons.view_btn == &sender) {
    putOver(this, ::make<CGoldThiefDrop>(config_, camp_->userName));
  } else if (buttons.callPK_btn == &sender) {
    callGuild(*this, sender, CallToAttack, camp_->userId);
  } else if (buttons.PK_btn == &sender) {
    attack();
  }
}
}  // namespace qel::ui
