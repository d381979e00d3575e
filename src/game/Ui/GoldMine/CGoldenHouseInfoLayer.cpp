/*
 * Shows one player's base in a window and answers its buttons. The constructor sorts the owner
 * into one of three cases, the player himself, a guild mate or anybody else, and turns on the
 * button panel of that case. The own base lists its heroes from local data, a mate's asks the
 * server for them, and a stranger's shows what a victory would bring. The button handler then
 * leads on to the armies, a call to the guild, an application to the guild or the choice of an
 * army to send. What is shown comes from the one record in data_, set at construction.
 */
#include "game/Ui/GoldMine/CGoldenHouseInfoLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/GoldMineRules.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ArenaMark.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldenArmyChangeLayer.h"
#include "game/Ui/GoldMine/GoldVisit.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
// Fills the goldWindows::house hook at start-up, so that callers can open this window by user id
// without including its class. An id for which gold::user finds nothing opens nothing.
static const AtStart joined([] {
  goldWindows::house = [](int64_t userId) {
    if (const auto owner = gold::user(userId)) goldWindows::open<CGoldenHouseInfoLayer>(owner);
  };
});

namespace {
constexpr Color kGood{35, 130, 60}, kBad{190, 40, 30};
}  // namespace

// guards_ is bound to widgets of ui, which belongs to the base class and so exists before this
// member is built.
CGoldenHouseInfoLayer::CGoldenHouseInfoLayer(gold::User owner) : data_(std::move(owner)), guards_(*this, ui.bkgPanel.ArmyPanel, ui.bkgPanel.bkg) {
  const auto& panel = ui.bkgPanel.bkg;
  const int64_t guild = KingData->BaseInfoData->guildId;
  // The own base is ruled out first, so it never counts as a mate's. A guild id of 0 means no
  // guild; without that test two guildless players would pass for mates.
  const bool mine = dataCenter->isMe(data_->userId), mate = !mine && guild && data_->guildId == guild;
  showOwner();
  showBuffs();
  panel.btnPanel_ME->setVisible(mine);
  panel.btnPanel_MYUnion->setVisible(mate);
  panel.btnPanel_elseUnion->setVisible(!mine && !mate);
  // The own formation is known locally, so no request is needed. The return also skips the guards
  // and the rewards, which concern other players' bases.
  if (mine) {
    std::vector<int64_t> heroes;
    for (auto& [id, hero] : KingData->heroSets->heroList)
      if (hero->bInFormation) heroes.push_back(hero->sysHeroId);
    showHeroes(heroes);
    return;
  }
  guards_.show(*data_);
  if (mate) {
    // Shows the hero panel with no cells until the reply arrives and calls showHeroes again with
    // the real ids.
    showHeroes({});
    sendProtocol("GetOtherTroop", {{"userId", data_->userId.value()}}, [this](const CSockMessage& reply) {
      std::vector<int64_t> heroes;
      for (auto& id : reply.body["heroIds"].items()) heroes.push_back(id.num());
      showHeroes(heroes);
    });
    return;
  }
  // The button to join is offered only if the player has no guild and the owner has one; calling
  // for an attack, the other way round, needs a guild to call.
  panel.btnPanel_elseUnion.union_btn->setVisible(!guild && data_->guildId);
  panel.btnPanel_elseUnion.callPK_btn->setEnabled(guild != 0);
  panel.btnPanel_elseUnion.PK_btn.cost.info->setText(gold::marchCost());
  showRewards();
}

void CGoldenHouseInfoLayer::showOwner() {
  const auto& panel = ui.bkgPanel.bkg.playerPanel;
  panel.picbkg.pic->setPicture(resHelper->getHeadPic(data_->icon.text()));
  panel.picbkg.lvbkg.lv->setText(std::to_string(data_->userLv));
  panel.country->setPicture(resHelper->getCountryIconById(data_->countryId));
  panel.namebkg->setText(data_->userName);
  panel.union_->setText(data_->guildName.empty() ? "" : "<" + data_->guildName.text() + ">");
  panel.power.info->setText(std::to_string(data_->power));
  panel.army.info->setText(std::to_string(armiesInside()));
  // Indexed by the result of showArenaMark, which must therefore stay within 0 to 3. With 0 the
  // text is empty and the mark is hidden.
  constexpr const char* ranks[] = {"", "1-10", "11-50", "51-150"};
  const int mark = showArenaMark(*panel.PVP_mark.mark, data_->yesterdayRankId);
  panel.PVP_mark->setVisible(mark);
  panel.PVP_mark.rank->setText(std::string("竞技场第\n") + ranks[mark]);
}

/// The owner's armies that are at home and fit, and all that help him.
int64_t CGoldenHouseInfoLayer::armiesInside() const {
  // A helper's army counts whatever its state, an army of the owner only while it waits. Two
  // waiting, one on the march and one helper make 3.
  return std::count_if(data_->armyList.begin(), data_->armyList.end(), [&](auto& entry) {
    return entry.second->userId != data_->userId || gold::stateOf(*entry.second) == gold::State::Waits;
  });
}

void CGoldenHouseInfoLayer::showHeroes(const std::vector<int64_t>& heroIds) {
  auto& panel = ui.bkgPanel.bkg.heroPanel;
  int cell = 0;
  for (const int64_t id : heroIds) {
    // An id of 0 is an empty place and uses up no cell: 7, 0, 9 fill cells 1 and 2. Heroes beyond
    // the fifth are left out.
    if (!id || cell == 5) continue;
    showHead(panel.hero(++cell), id);
  }
  for (int i = 1; i <= 5; i++) panel.hero(i)->setVisible(i <= cell);
  panel->setVisible(true);
}

/// The charms that still work, each with how much of its time is used up.
void CGoldenHouseInfoLayer::showBuffs() {
  auto& panel = ui.bkgPanel.bkg.buffPanel;
  int slot = 0;
  for (auto& [id, buff] : data_->buffList) {
    // Slots are given out only to charms with time left, so the shown ones stand together from
    // slot 1, three at most.
    if (Tools->getDuringTime(buff->endTime) <= 0 || slot == 3) continue;
    const auto& cell = panel.buffPanel(++slot);
    const Row row = Tools->takeConfig("config/Data/main/GoldBuff", id);
    cell.btn.icon->setPicture(row.text("icon") + ".png");
    // When a charm runs out the whole panel is laid out again, so those after it move up. The
    // frame shows time used: 900 seconds left of 3600 give 75. The lower bound of 1 keeps a
    // missing span from dividing by zero.
    countDown(*cell.time, buff->endTime, [this] { showBuffs(); }, [cell, span = row.real("remainSeconds")](double seconds) {
      cell.btn.CD_frame->setPercent(float(100 - 100 * seconds / std::max(1.0, span)));
      return Tools->toTimeMS(seconds).text;
    });
  }
  for (int i = 1; i <= 3; i++) panel.buffPanel(i)->setVisible(i <= slot);
  panel->setVisible(slot > 0);
}

void CGoldenHouseInfoLayer::showRewards() {
  const auto& panel = ui.bkgPanel.bkg.giftPanel;
  const bool collects = goldMineWar && goldMineWar->getMineByUserId(data_->userId);
  // Without a mine of the owner in the current war there is nothing to win, so the kills count as
  // 0. Otherwise they count up to 8.
  const int64_t kills = collects ? std::min<int64_t>(data_->killNum, 8) : 0;
  panel->setVisible(true);
  panel.gift1.num1->setText(collects ? gold::getGoldMineConfig().text("baseWinRwd") : "0");
  // The extra starts with the third kill: 3 kills give 1 times rwdX, 8 or more give 6 times. Below
  // 3 the product would be zero or negative, and the next lines hide it.
  panel.gift1.num2->setText("+" + std::to_string((kills - 2) * gold::getGoldMineConfig().num("rwdX")));
  panel.gift1.num2->setVisible(kills >= 3);
  panel.gift1.tip->setVisible(kills >= 3);
  // Positive if the owner's level is above the player's. It picks the experience column, the
  // wording of the tip and its colour.
  const int64_t higher = data_->userLv - KingData->BaseInfoData->usrLv, bonus = gold::levelBonus(higher);
  // A level bonus of -100 percent or less leaves no experience at all, so both amounts become 0
  // and the tip says so.
  const bool teaches = collects && bonus > -100;
  const Row row = Tools->takeConfig("config/Data/main/GoldExp", int64_t(data_->userLv));
  const int64_t king = teaches ? row.num(higher > 0 ? ColumnName("baseExpHigh") : ColumnName("baseExpLow")) : 0;
  panel.gift2.num1->setText(std::to_string(king));
  // Five times the king's amount, rounded up to a multiple of 50 by integer division: 33 gives 165
  // and is shown as 200.
  panel.gift2.num2->setText(std::to_string((5 * king + 49) / 50 * 50));
  const bool sameCountry = teaches && data_->countryId == KingData->BaseInfoData->countryId;
  const std::string percent = std::to_string(std::abs(bonus)) + "%";
  // The labels carry the sign themselves, which is why percent is built from the absolute value.
  // Equal levels or no mine give an empty text, and that hides the tip below.
  panel.tipbkg.tip1->setText(!collects || !higher ? "" : !teaches ? "无经验" : higher > 0 ? "越级+" + percent : "降级-" + percent);
  panel.tipbkg.tip1->setTextColor(higher > 0 ? kGood : kBad);
  panel.tipbkg.tip1->setVisible(!panel.tipbkg.tip1->text().empty());
  panel.tipbkg.tip2->setVisible(sameCountry);
}

void CGoldenHouseInfoLayer::march(bool attack) {
  // Protection stops only an attack, not help, and that refusal returns early and leaves the
  // window open. The other two ways end in remove().
  if (!GoldMineWarData->enter) CSystemTips::create("请先在本矿区筑城！");
  else if (attack && Tools->getDuringTime(data_->protectTime) > 0) return void(CSystemTips::create("保护期内不可讨伐！"));
  else goldWindows::selectArmy(goldMineWar->getTileManager().getTileData(data_->pointId));
  remove();
}

void CGoldenHouseInfoLayer::joinGuild(Button& button) {
  // The result that means the player is in the guild at once. Any other reply only reports an
  // application and keeps the window open.
  constexpr int64_t kIn = 2;
  pay(button, "ApplyJoinGuild", {{"guildId", data_->guildId.value()}}, [this](const CSockMessage& reply) {
    if (reply.body["result"].num() != kIn) return void(CSystemTips::create("已申请加入公会!"));
    eventManager->sendEvent("updateGuild");
    remove();
  });
}

void CGoldenHouseInfoLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel.bkg;
  const auto& mate = panel.btnPanel_MYUnion;
  const auto& foe = panel.btnPanel_elseUnion;
  if (mate.info_btn == &sender || foe.info_btn == &sender) CUserPanel::asyncCreateByUserId(data_->userId.value());
  else if (panel.btnPanel_ME.change_btn == &sender || mate.checkArmy_btn == &sender) putOver(this, ::make<CGoldenArmyChangeLayer>(*data_));
  else if (mate.callHelp_btn == &sender) callGuild(*this, sender, CallToHelp, data_->userId);
  else if (foe.callPK_btn == &sender) callGuild(*this, sender, CallToAttack, data_->userId);
  else if (foe.union_btn == &sender) joinGuild(sender);
  else if (mate.Help_btn == &sender || foe.PK_btn == &sender) march(foe.PK_btn == &sender);
}
}  // namespace qel::ui
