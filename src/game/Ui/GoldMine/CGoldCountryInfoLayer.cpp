/*
 * Sums up a camp's armies once, on opening, and picks the buttons by whether the camp belongs to
 * the player's country and whether it is being rebuilt. The buttons then lead on to the map's
 * range display, the army list, a call to the guild or the choice of an army to march.
 */
#include "game/Ui/GoldMine/CGoldCountryInfoLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldCountryArmy.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldVisit.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
// Puts the opener into goldWindows, so that callers need not know this class. A user id without a
// camp opens nothing.
static const AtStart joined([] {
  goldWindows::countryArmy = [](int64_t userId) {
    if (const auto camp = gold::user(userId)) goldWindows::open<CGoldCountryInfoLayer>(camp);
  };
});

CGoldCountryInfoLayer::CGoldCountryInfoLayer(gold::User camp) : data_(std::move(camp)), guards_(*this, ui.bkgPanel.ArmyPanel, ui.bkgPanel.bkg) {
  constexpr int64_t kRebuilt = 1, kAttacks = 1;
  const auto& panel = ui.bkgPanel.bkg;
  const bool ours = data_->countryId == KingData->BaseInfoData->countryId, rebuilt = data_->sts == kRebuilt;
  const bool guild = KingData->BaseInfoData->guildId != 0;
  int64_t ready[2] = {}, own = 0, helping = 0;
  for (auto& [id, army] : data_->armyList) {
    if (army->flag != 0) {
      helping++;
      continue;
    }
    own++;
    // The comparison serves as index, 1 for attackers and 0 for the rest, and a ready army adds
    // one.
    ready[army->atkType == kAttacks] += gold::isReady(*army);
  }
  panel.army_name->setText(gold::countryWord(data_->countryId) + "国国家军队");
  panel.flag->setPicture(resHelper->getVSCountryIcon(data_->countryId));
  panel.average_power.info->setText(std::to_string(data_->power));
  // Half of the own armies is taken as the full number of each kind: six armies, two defenders of
  // them ready, read "2/3".
  const std::string of = "/" + std::to_string(own / 2);
  panel.myCountryarmy_num.defend_num.info->setText(std::to_string(ready[0]) + of);
  panel.myCountryarmy_num.attack_num.info->setText(std::to_string(ready[1]) + of);
  panel.myCountryarmy_num.help_num.info->setText(std::to_string(helping));
  // Another country's camp gets a single total, in which helping armies count whether ready or
  // not.
  panel.elseCountryarmy_num.info->setText(std::to_string(ready[0] + ready[1] + helping));
  panel.myCountryarmy_num->setVisible(ours);
  panel.elseCountryarmy_num->setVisible(!ours);
  panel.btnPanel_MYCountry->setVisible(ours && !rebuilt);
  panel.btnPanel_elseCountry->setVisible(!ours && !rebuilt);
  // Without a guild the call for help disappears, while the call to attack stays visible but
  // disabled.
  panel.btnPanel_MYCountry.callHelp_btn->setVisible(guild);
  panel.btnPanel_elseCountry.callPK_btn->setEnabled(guild);
  panel.btnPanel_elseCountry.PK_btn.cost.info->setText(gold::marchCost());
  panel.repair_panel->setVisible(rebuilt);
  // The window closes itself when the rebuilding ends, as its contents no longer hold then.
  if (rebuilt) countDown(*panel.repair_panel.CD, data_->nextStsTime, [this] { remove(); });
  if (ours) guards_.show(*data_);
}

void CGoldCountryInfoLayer::showRange(int frame) {
  // The radius comes from the camp's goldNpcId row, the same one that CGoldMap::isWithinCountry
  // measures with.
  goldMap->showRange(data_->pointId, Tools->takeConfig("config/Data/battle/GoldBrigandNpc", int64_t(data_->goldNpcId)).num("radius"), frame);
  remove();
}

void CGoldCountryInfoLayer::march() {
  goldWindows::selectArmy(goldMineWar->getTileManager().getTileData(data_->pointId));
  // The window goes last, after data_ has been read.
  remove();
}

void CGoldCountryInfoLayer::OnBtnClick(Button& sender) {
  const auto& ours = ui.bkgPanel.bkg.btnPanel_MYCountry;
  const auto& theirs = ui.bkgPanel.bkg.btnPanel_elseCountry;
  if (ours.range_btn == &sender) showRange(GOLD::MAP_GID::FRAME_FRIEND);
  else if (theirs.range_btn == &sender) showRange(GOLD::MAP_GID::FRAME_CONFLICT);
  else if (ours.checkArmy_btn == &sender) putOver(this, ::make<CGoldCountryArmy>(*data_));
  else if (ours.callHelp_btn == &sender) callGuild(*this, sender, CallToHelp, data_->userId);
  else if (theirs.callPK_btn == &sender) callGuild(*this, sender, CallToAttack, data_->userId);
  else if (ours.Help_btn == &sender || theirs.PK_btn == &sender) march();
}
}  // namespace qel::ui
