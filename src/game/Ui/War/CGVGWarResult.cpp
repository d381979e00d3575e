/*
 * Shows how one war over a city ended, from a single record that the constructor spreads over the
 * whole screen. The record keeps its numbers by winner and loser, while the screen puts attackers
 * on the left and defenders on the right, so one order is turned into the other before the title
 * and both lists are filled. City 22 pays in silver, which changes labels, pictures and which
 * panels are visible. Afterwards the screen just waits for its buttons: one opens a further
 * ranking, the other leaves.
 */
#include "game/Ui/War/CGVGWarResult.h"

#include "engine/widgets/Grey.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/TimeTexts.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGPersonalRank.h"

namespace qel::ui {
namespace {
constexpr int64_t kSilverCity = 22;  // fought for silver, not for the city
constexpr int64_t kLastCountry = 5;  // of those that players belong to
constexpr const char* kSilver = "comm_resource_yinbi.png";

// A number that was not given shows as dashes; one that was given as 0 shows as "0".
std::string orDashes(const data::Int& number) { return number.given() ? std::to_string(number) : "----"; }
}  // namespace

CGVGWarResult::CGVGWarResult(const data::CGVGWarRecordResData& result, int64_t cityId) : cityId_(cityId) {
  const auto& war = *result.record;
  const bool attackWon = result.isAtk != 0, won = result.win != 0;
  // isAtk tells whether the winner attacked, win whether the viewer's side won. The values must
  // follow the order of Side's fields. The sides refer into the record, so they must not outlive
  // it.
  const Side winner{
      attackWon, true, war.winCountryId, war.winKillNum, war.winAward, war.winSilver, war.winFood, *war.winKillRank, *war.winGongChengRank, *war.winFoodRank};
  const Side loser{!attackWon,     false,        war.failCountryId, war.failKillNum,        war.failAward,
                   war.failSilver, war.failFood, *war.failKillRank, *war.failGongChengRank, *war.failFoodRank};
  const Side &attack = attackWon ? winner : loser, &defence = attackWon ? loser : winner;
  showTitle(result, attack, defence);
  showOwn(result);
  // A side is the viewer's own when its outcome equals his. If the defenders won and win is 0,
  // attack.won is false like won, so the left list is his.
  showSide(ui.bkgPanel.infoPanel.leftListPanel, attack, attack.won == won);
  showSide(ui.bkgPanel.infoPanel.rightListPanel, defence, defence.won == won);
}

void CGVGWarResult::showTitle(const data::CGVGWarRecordResData& result, const Side& attack, const Side& defence) {
  const auto& title = ui.bkgPanel.titlePanel;
  const auto& war = *result.record;
  // With win 0, a winner numbered 6 counts as no player country and the title turns grey; a winner
  // numbered 5 still gets his icon.
  const bool npcWon = !result.win && war.winCountryId > kLastCountry;
  title.bkg.npcWin->setVisible(npcWon);
  title.bkg.winCountry->setVisible(!npcWon);
  title.bkg.info->setVisible(!npcWon);
  if (npcWon) setGrey(*title.bkg, true);
  else title.bkg.winCountry->setPicture(resHelper->getWinerCountryIcon(war.winCountryId));
  title.citybkg.name->setText(Tools->takeConfig("config/Data/battle/WarCity", cityId_).text("cityName"));
  title.timebkg.info->setText(TimeTexts::toTimeHMS(double(war.continueSeconds)).text);
  title.attack_flag->setPicture(resHelper->getFiefCountryIcon(attack.country));
  title.defence_flag->setPicture(resHelper->getFiefCountryIcon(defence.country));
  title.cityDefence->setVisible(cityId_ != kSilverCity);
  // Works back from what is left. With 300 remaining, attackers who won and took 200 give 500
  // before; defenders who won and gained 50 give 250.
  title.cityDefence.before->setText(std::to_string(war.remainDefense + (attack.won ? +war.atkDefense : -war.defDefense)));
  title.cityDefence.after->setText(std::to_string(war.remainDefense));
}

/// What the player has of it; nothing for those who didn't fight.
void CGVGWarResult::showOwn(const data::CGVGWarRecordResData& result) {
  const auto& own = ui.bkgPanel.infoPanel.bottomPanel;
  const auto& my = *result.my;
  const auto& war = *result.record;
  // A personal part without a userId counts as not having fought, just like one that belongs to
  // somebody else.
  const bool fought = my.userId.given() && my.userId == KingData->BaseInfoData->userId, won = result.win != 0, silver = cityId_ == kSilverCity;
  own->setVisible(fought);
  if (!fought) return;

  own.result.pic->setPicture(resHelper->getGVGWarIcon(won));
  if (war.daBenYing) own.result.info->setText(won ? "攻破敌方大本营!" : "己方大本营被攻破");
  else
    own.result.info->setText(
        won ? "占据据点达成: " + std::to_string(war.winFortressNum) + "/8" : "占据据点未达成: " + std::to_string(war.failFortressNum) + "/8");

  // The first number given decides, so kills hide food and food hides siege damage, even if the
  // first one is 0.
  own.myPanel.MYscore.info->setText(
      my.win.given()    ? "杀敌" + std::to_string(my.win)
      : my.food.given() ? "运粮" + std::to_string(my.food)
      : my.hp.given()   ? "攻城" + std::to_string(my.hp)
                        : "0");
  // His own extra plus the award of his side: 20 and 100 make 120. For silver the 120 stands in
  // the first field and the sum is hidden; elsewhere the first field shows 20 and the sum 120.
  const int64_t all = my.extraRwd + (won ? +war.winAward : +war.failAward);
  const auto& extra = own.myPanel.MYgift_other;
  extra.title->setText(silver ? "获得银币：" : "额外奖励：");
  extra.gift_0.info->setText(std::to_string(silver ? all : +my.extraRwd));
  if (silver) extra.gift_0.pic->setPicture(kSilver);
  extra.count->setVisible(silver);
  extra.count->setText("(本日已获取奖励：" + std::to_string(result.currJoinNum) + "/" + std::to_string(result.maxAwdNum) + ")");
  own.myPanel.sumGift->setVisible(!silver);
  own.myPanel.sumGift.gift.info->setText(std::to_string(all));
  own.myPanel.tip->setVisible(!silver);
}

void CGVGWarResult::showSide(const config::parts::warSide& list, const Side& side, bool own) {
  const bool silver = cityId_ == kSilverCity;
  list.side->setText(side.attacks ? "攻方" : "守方");
  list.honorPanel->setVisible(side.won);
  const auto& sums = list.leftDataPanel;
  sums.kill.info->setText(orDashes(side.kills));
  sums.giftTOall.info->setText(orDashes(side.award));
  if (silver) sums.giftTOall.pic->setPicture(kSilver);
  // Attackers keep the heading that the layout brings along.
  if (!side.attacks) sums.get.title->setText("剩余：");
  sums.get.yinbi->setText(orDashes(side.silver));
  sums.foodPanel->setVisible(!silver);
  sums.foodPanel.food->setText(orDashes(side.food));
  sums.text->setVisible(silver);
  if (!side.attacks) sums.text->setText("剩余银币已存入国库");

  const std::string& me = KingData->BaseInfoData->userName;
  bool marked = !own;  // the player is marked once, where his side shows him first
  const auto show = [&](const auto& row, const char* deed, const data::Int& count, const data::CGVGWarRankData& best) {
    const bool mine = !marked && best.userName == me;
    marked = marked || mine;
    row.ME_mark->setVisible(mine);
    row.kill->setText(count.given() ? deed + std::to_string(count) : "----");
    row.name->setText(best.userName.empty() ? "----" : best.userName.text());
    // A reward given as 0 swaps in the other picture, while a missing one keeps the usual picture
    // with dashes.
    const bool nothing = best.extraRwd.given() && best.extraRwd == 0;
    row.gift->setVisible(!nothing);
    row.gift_0->setVisible(nothing);
    row.gift.info->setText(orDashes(best.extraRwd));
    if (silver) row.gift.pic->setPicture(kSilver);
  };
  show(list.kill, "杀人 ", side.killer.win, side.killer);
  show(list.hitCity, "攻城 ", side.besieger.hp, side.besieger);
  show(list.food, "运粮 ", side.carrier.food, side.carrier);
}

void CGVGWarResult::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.titlePanel.ALLdata_btn == &sender) add(::make<CGVGPersonalRank>(cityId_), Level::Window);
  else if (ui.bkgPanel.back_btn != &sender) return;
  else if (SceneManager->getCurRunningSceneId() == SceneId::GVG_War) SceneManager->popSceneWithLoading();
  else remove();
}
}  // namespace qel::ui
