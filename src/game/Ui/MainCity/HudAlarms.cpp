/*
 * Keeps the red points and alarm figures of the main city's buttons in step with the game's state.
 * The constructor subscribes to events, server messages and the change of day; enter reads the
 * stored state again when the screen is entered. Most handlers don't draw from the message itself
 * but call a refresh method that reads Logic or KingData, so such a refresh can be repeated at
 * will. The exception with a memory of its own is the gold alarm, which keeps the mine until
 * takeGoldWarning fetches it.
 */
#include "game/Ui/MainCity/HudAlarms.h"

#include <algorithm>

#include "engine/Storage.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel::ui {
namespace {
// The king's level from which the war buttons are shown and from which a notice of the daily chest
// counts.
constexpr int kWarLevel = 7, kDailyLevel = 10;
constexpr char kDailyChest[] = "NewDailyAct";

/// An alarm's figure hangs on its button, and moves with it.
void showAlarm(Button& button, const char* figure) {
  // The old figure goes first, so repeated calls don't pile figures up and a hidden button is left
  // without one. A button's visibility therefore has to be set before this is called.
  if (Node* old = button.child("alarm")) old->remove();
  if (!button.visible()) return;
  const auto alarm = button.add(Tools->getAnimationWeatherLoop("effect_plist/" + std::string(figure) + ".json", "", "animation", true), -1, "alarm");
  alarm->setPositionFraction({0.5f, 0.5f});
}
}  // namespace

HudAlarms::HudAlarms(CMainCityUI& hud) : hud_(hud) {
  // A new screen warns of attacks on gold mines again, even if that was switched off before.
  KingData->ignoreGoldWarn = false;
  hud.listen("NotifyEventMessage", [this](const Value& type) { onNotify(type.text()); });
  hud.listen("FriendRedPointRefresh", [this] { refreshHeaderBar(); });
  hud.listen("HeroInfoUpdate", [this] { refreshHeaderBar(); });
  hud.listen("ActiveStatusEventMessge", [this] { checkActiveRedPoint(); });
  hud.listen("CashStatusEventMessge", [this] { checkCashRedPoint(); });
  hud.listen("ActivityFinish", [this](const Value& some) { showDailyChest(some.text() == "Y"); });
  hud.listen("DailyActBtnRedInVisible", [this] { hud_.nodes().base_panel.rightbottomPanel.rightbottomPanel.dailyFight_btn.red_point->setVisible(false); });
  hud.listen("CloseMailRedPoint", [this](const Value& some) {
    // Stored before the refresh, which reads the mail point from there.
    Logic->MailStatus = some.num() == 1;
    refreshHeaderBar();
  });
  hud.listen("COMBAT_RISK_FINISH", [this] {
    changeOnAirBtnVisible();
    refreshHeaderBar();
  });
  hud.registerCmd("AtkCountryArmyAlarm", [this](const CSockMessage& message) { onGoldAlarm(message.body["goldMineId"].num()); });
  hud.registerCmd("WarShortcutEvent", [this] { refreshWWGold(); });
  hud.registerCmd("NewMailEvent", [this] { refreshHeaderBar(); });
  hud.registerCmd("HasCashRwdMsg", [this] { checkCashRedPoint(); });
  hud.eachDay([this] { beginDay(); });
}

void HudAlarms::enter() {
  auto& right = hud_.nodes().base_panel.rightbottomPanel.rightbottomPanel;
  right.gvgbtn.red_point->setVisible(Logic->checkNotifyEventFlag("NewWarInvote"));
  // Goes through onNotify, so the level needed for the chest is checked here too.
  if (Logic->isToldToday(kDailyChest)) onNotify(kDailyChest);  // while he was elsewhere
  showCalendarPoint();
  checkActiveRedPoint();
  checkCashRedPoint();
  changeOnAirBtnVisible();
  refreshHeaderBar();
}

/// Each day it shines until the player has been everywhere.
void HudAlarms::showCalendarPoint() {
  // The key contains the user's id, so accounts on one device don't share the mark. The point goes
  // out only if the stored date is today's.
  const std::string seen = storage().text(std::to_string(KingData->BaseInfoData->userId) + "_DailyActAllClickToday");
  hud_.nodes().base_panel.rightbottomPanel.rightbottomPanel.dailyFight_btn.red_point->setVisible(seen != GameTime().date());
}

/// One of the day's chests waits, or none any more.
void HudAlarms::showDailyChest(bool waits) {
  // When no chest waits, the stored notice is dropped along with the point.
  if (!waits) Logic->clearNotifyEventFlag(kDailyChest);
  hud_.nodes().base_panel.activityPanel.activity1_btn.red_point->setVisible(waits);
}

/// Midnight brings new activities, goods and gifts, also one that passed while the player was elsewhere.
void HudAlarms::beginDay() {
  for (const char* request : {"GetActivityStatus", "GetAwardActivityStatus", "GetOnlineGift", "GetExtraActivityView", "GetUserShopItem"})
    hud_.sendProtocol(request);
  showCalendarPoint();
  // A chest already announced today keeps its point.
  if (!Logic->isToldToday(kDailyChest)) showDailyChest(false);
  KingData->SevenDayGiftData->clear();  // told anew with the activities
  hud_.popActiveView(true);
}

void HudAlarms::refreshHeaderBar() {
  auto& menu = hud_.topBar->top_rightPanel.Panel_open;
  menu.hero_btn.red_point->setVisible(KingData->heroSets->heroRedPointVisible());
  menu.mail_btn.red_point->setVisible(Logic->MailStatus);
  menu.friends_btn.red_point->setVisible(Logic->checkNotifyEventFlag("NewFriendApp"));
}

void HudAlarms::checkActiveRedPoint() {
  const auto& told = *Logic;
  auto& panel = hud_.nodes().base_panel.activityPanel;
  const bool wholly = told.getServerData()["serverId"].toText() == "1301";
  // Shown only if the server has given a status, that status is not 0 and this is not the server
  // singled out above.
  panel.sevenDays_btn->setVisible(told.sevenDayActivity.given() && told.sevenDayActivity != 0 && !wholly);  // the row closes the gap
  panel.activity_btn->setVisible(!wholly);
  panel.sevenDays_btn.red_point->setVisible(told.sevenDayActivity == 2);
  const bool waits = told.hpAwardStatus == 1 || told.signStatus == 1 || told.consumeRank == 1 || told.rechargeRank == 1;
  // In these a reward waits at status 2, in the ones above at status 1, so the two groups can't be
  // merged into one test.
  const data::Int* const rewards[] = {
      &told.totalRecharge, &told.kaiFuTotalRecharge, &told.totalConsume, &told.singleRecharge, &told.singleConsume, &told.rechargeCount, &told.luckDraw};
  panel.activity_btn.red_point->setVisible(waits || std::any_of(std::begin(rewards), std::end(rewards), [](auto* status) { return *status == 2; }));
}

void HudAlarms::checkCashRedPoint() {
  const auto& told = *Logic;
  const bool presents =
      told.GoldCashStatus == 1 || told.FoodCashStatus == 1 || told.CityCashStatus == 1 || told.KillCashStatus == 1 || told.FiedCashStatus == 1;
  // growAwardStatus counts from 1 to 3, the other statuses only at exactly 1.
  hud_.nodes().base_panel.activityPanel.money_btn.red_point->setVisible(
      presents || told.levelAwardStatus == 1 || (told.growAwardStatus >= 1 && told.growAwardStatus <= 3));
}

void HudAlarms::onNotify(std::string_view type) {
  auto& base = hud_.nodes().base_panel;
  if (type == "NewWarInvote") {
    CSystemTips::create("您有新的国战邀请。");
    base.rightbottomPanel.rightbottomPanel.gvgbtn.red_point->setVisible(true);
  } else if (type == kDailyChest) {
    if (KingData->BaseInfoData->usrLv >= kDailyLevel) showDailyChest(true);
  } else if (type == "NewAwardActivity") {
    // This notice carries no status, so it is asked for.
    hud_.sendProtocol("GetAwardActivityStatus");
  } else if (type == "GoldAlarm") {
    onGoldAlarm(0);
  } else if (type == "RealWarOpen" || type == "RealWarClose") {
    // The two flags exclude each other. On RealWarClose the flag RealWarOpen is removed, and since
    // changeOnAirBtnVisible looks at that one, the buttons disappear.
    Logic->clearNotifyEventFlag(type == "RealWarOpen" ? "RealWarClose" : "RealWarOpen");
    changeOnAirBtnVisible();
  }
}

void HudAlarms::onGoldAlarm(int64_t goldMineId) {
  if (KingData->ignoreGoldWarn) return;
  // A general GoldAlarm comes with 0 and must not erase a mine already known: after 37 and then 0,
  // it is still 37.
  if (goldMineId) atkCountryGoldId_ = goldMineId;
  hud_.nodes().base_panel.rightbottomPanel.GoldWarning_btn->setVisible(true);
  refreshWWGold();
}

// Hides the warning and hands over its target, which is used up by this: a second call without a
// new alarm in between gives "main" instead of a mine. The button is hidden before the refresh so
// that its figure is removed as well.
Value HudAlarms::takeGoldWarning() {
  hud_.nodes().base_panel.rightbottomPanel.GoldWarning_btn->setVisible(false);
  refreshWWGold();
  const int64_t mine = std::exchange(atkCountryGoldId_, 0);
  return Value::list({Value(), mine ? Value(mine) : Value("main")});
}

void HudAlarms::changeOnAirBtnVisible() {
  // The stored flag alone is not enough; below the level needed both buttons stay hidden.
  const bool open = Logic->checkNotifyEventFlag("RealWarOpen") && KingData->BaseInfoData->usrLv >= kWarLevel;
  auto& alarms = hud_.nodes().base_panel.rightbottomPanel;
  alarms.WWOnAir_btn->setVisible(open);
  alarms.HLG_btn->setVisible(open);
  refreshWWGold();
}

// Sets the figures of all three buttons anew, also when just one of them has changed, since
// showAlarm skips the hidden ones. The phase of the war decides which figure WWOnAir_btn gets: one
// for battle and rewards, another for the rest of the time.
void HudAlarms::refreshWWGold() {
  auto& alarms = hud_.nodes().base_panel.rightbottomPanel;
  const auto& period = Logic->getGVGPeriod();
  showAlarm(*alarms.WWOnAir_btn, period == signup::Battle || period == signup::Rewards ? "UI_ZhanChangShiKuang" : "UI_JinRiGuoZhan");
  showAlarm(*alarms.HLG_btn, "UI_HLG");
  showAlarm(*alarms.GoldWarning_btn, "UI_JinKuangJingBao");
}
}  // namespace qel::ui
