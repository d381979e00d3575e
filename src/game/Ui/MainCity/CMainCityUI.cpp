/*
 * Fills the display over the city with the king's data, his power and the last chat line, and
 * turns taps into screens of the city. Data comes in as events, server replies and cache inserts,
 * which the constructor, enter() and askServer() tie to small update methods. hideAni() and
 * showAni() move the display and keep place_ and the shield in step, and the header bar's
 * "HideTopEnd" completes a departure. Much is put off with doLater(), and the delayed steps that
 * depend on the guide, on open windows or on a running battle look at these again when they run.
 */
#include "game/Ui/MainCity/CMainCityUI.h"

#include <cmath>

#include "engine/Director.h"
#include "engine/Format.h"
#include "engine/widgets/RadialBar.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/ChatIntake.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CGuildTips.h"
#include "game/Ui/Comm/CPowerUpEffect.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/MonthCards.h"
#include "game/Ui/Start/Channels.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
// Ids that dataCenter->isOpen() is asked about before a way opens. kConquest stands before the
// world map as well as both kinds of "GvGShortCut".
constexpr int kConquest = 10007, kOffices = 10010, kLiveness = 10013, kGuild = 10015;
}  // namespace

// The bar, the shield and the chat text are made first, since showAni() and the listeners below
// work on them. alarms and missions_ must stand before enter(), which calls both.
CMainCityUI::CMainCityUI(CMainCityLayer& city) : city_(city) {
  auto& base = ui.base_panel;
  topBar = add(::make<CTopBar>(*this), Level::Bar, "topBar");
  topBar->nodes().bkgPanel.infoPanel.backBtn->setVisible(false);
  topBar->nodes().bkgPanel.infoPanel.strip->setVisible(false);  // the king's head is there
  // Kept relative to the panel's upper edge, because the panel's height may differ by the time
  // slide() adds it again. With a panel 640 high and the head at y = 560 this stores -80; at a
  // height of 720 the head then belongs at 640.
  headPlace_ = base.kingHead->position() - Vec2{0, base->size().h};
  shield_ = add(::make<Node>(), Level::Shield);

  for (auto& alarm : {base.rightbottomPanel.GoldWarning_btn, base.rightbottomPanel.WWOnAir_btn, base.rightbottomPanel.HLG_btn}) alarm->setVisible(false);
  base.leftPanel.maintenance_gift_btn->setVisible(false);
  // Stays hidden until updateChat() has a line to show.
  base.leftPanel.chatPanel.bkgPanel->setVisible(false);
  chatView = ColorText::create(*base.leftPanel.chatPanel.bkgPanel.clipPanel.chatinfo);
  base.kingHead.head_btn->setZoom(0);
  showAni();
  // Must follow showAni(), which turns the shield off.
  shield(true);  // until all stands
  // If hideAni() was called in the meantime, the shield has to stay on until "HideTopEnd", so
  // place_ decides here instead of a plain false.
  doLater(5, [this] { shield(place_ == Hud::Leaving); });

  listen("HideTopEnd", [this] {
    // The event doesn't say which bar sent it, and the display may have been called back since.
    // Only a departure still under way may end here.
    if (place_ != Hud::Leaving) return;
    place_ = Hud::Away;
    shield(false);
  });
  listen("BaseInfoUpdate", [this] {
    updateKingInfo();
    constexpr int kFullMenu = 25;
    // Below level 25 there is nothing to change, and once the bar uses Panel the switch is done.
    // Without the second test each later update would slide the bar in again.
    if (KingData->BaseInfoData->usrLv < kFullMenu || topBar->top_rightPanel == topBar->nodes().bkgPanel.infoPanel.Panel) return;
    topBar->updateTopBar();
    alarms->refreshHeaderBar();
    // While the display is away or leaving, the bar must not slide in over the window that took
    // its place. The next showAni() brings it with the new menu.
    if (place_ == Hud::There) topBar->showAni(true);
  });
  listen("HeroInfoUpdate", [this] {
    // Read before updateFightPower(), which overwrites the stored power with the new one. In the
    // other order no rise would ever be seen.
    const auto old = Logic->getOldFightPower();
    updateFightPower();
    if (old && KingData->heroSets->getTotalFightPower() > *old) tellPowerRise(*old);
  });
  listen("ChangeUserIconSuccess", [this] { CTools::tryLoadTexture(*ui.base_panel.kingHead.head_btn, resHelper->getMyHeadPic()); });
  registerCmd("VipEvent", [this](const CSockMessage& message) {
    KingData->BaseInfoData->vipLv.fill(message.body["vipLv"], 0);
    updateKingInfo();
  });
  registerCmd("BuyItemRes", [this] { sendProtocol("GetUserShopItem"); });
  registerCmd("GetMoonCardDataRes", [](const CSockMessage& reply) {
    monthCards::parseMonthCardData(reply.body["cardList"]);
    eventManager->sendEvent("onMonthCardUpdate");
  });
  alarms = std::make_unique<HudAlarms>(*this);
  missions_ = std::make_unique<MissionPanel>(*this, city, ui);
  askServer();
  popActiveView();
  hooks::cityEntered();

  // The handle is kept so that the first tap on the button can take the effect away.
  firstRechargeAni = effectLoader->createEffect("FirstRechargeAni", base.activityPanel.first_charge_btn.get()).start();
  base.GodEquip_btn->setVisible(KingData->BaseInfoData->freeArmpieceStatus != 1);
}

void CMainCityUI::enter() {
  if (const auto& banner = CPowerUpEffect::inst()) banner->setVisible(false);
  updateKingInfo();
  updateFightPower();
  alarms->enter();
  missions_->enter();
  // Listening begins before the history is asked for. Lines that arrive from now on go to
  // updateChat() one by one.
  listenCache("ChatHistory", {.onInsert = [this](const Value& line) { updateChat(line); }});
  doLater(1, [this] { getChatHistory(); });
  doLater(25, [] {  // what was told before there was a city
    // The exchange empties the cache as it is read, so a line is broadcast once even if enter()
    // runs again.
    for (auto& line : std::exchange(Logic->getMessageCache(), {})) hooks::broadcast(line);
  });
}

void CMainCityUI::askServer() {
  sendProtocol("GetMoonCardData");
  sendProtocol("GetUserShopItem");
  doLater(5, [this] {
    registerCmd("GetUserWarStateRes", [this](const CSockMessage& reply) { onWarState(reply.body); });  // also told as a battle begins
    if (!BFreshGuide) sendProtocol("GetUserWarState");
  });
  doLater(10, [this] {
    if (BFreshGuide) return;
    registerCmd("GetGuildTipsRes", [](const CSockMessage& reply) {
      if (!reply.body.size()) return;  // there is no notice
      const auto [notice, changed] = dataCenter->parseGuildTips(reply.body);
      CGuildTips::createLayer(notice, changed);
    });
    sendProtocol("GetGuildTips");
  });
}

/// Calls the player to a country war that has begun: to the battlefield he signed up for, or once to the list of them. Who is elsewhere is
/// called when he is back, unless he comes from that very battle.
void CMainCityUI::onWarState(const Value& state) {
  // The very first state uses up the flag, whatever it says. If it reports no battle and a later
  // one reports a battle without a cityId, the list doesn't open by itself.
  const bool first = std::exchange(firstWarState_, false);
  if (state["warState"].num() != signup::Battle) return;
  const int64_t cityId = state["cityId"].num();
  if (!cityId) {
    if (first) gotoGvGShortCut("WW");
    return;
  }
  if (!running() || BFreshGuide) {
    // The player is in the battle he would be called to, so the waiting ends here.
    if (SceneManager->getCurRunningSceneId() == SceneId::GVG_War && Logic->gvgBattleCityId == cityId) return;
    // The delay counts frames, so this looks again about once a second. It goes on with the same
    // state until the city is in front and the guide is over, and lapses when the period is no
    // longer Battle.
    doLater(CUpdater::framePerSec(), [this, state] {
      if (Logic->getGVGPeriod() == signup::Battle) onWarState(state);
    });
    return;
  }
  const std::string name = Tools->takeConfig("config/Data/battle/WarCity", cityId).text("cityName");
  CConfirmDialog::create({.text = fill("国战已开启,您已经报名[%s]战场,是否进入战场?", {name}), .callback = [cityId](bool yes) {
    if (yes) Logic->enterGVGBattle(cityId);
  }, .okName = "立即进入", .cancelName = "稍后进入"});
}

void CMainCityUI::gotoGvGShortCut(const char* kind) {
  if (dataCenter->isOpen(kConquest)) city_.show("GvGShortCut", kind);
}

// Tests the middle of the screen: if a touch there gets through to the city's background, no
// window lies over it.
bool CMainCityUI::isUncovered() const {
  const Size screen = Director::get().visibleSize();
  return running() && Touches::reaches({screen.w / 2, screen.h / 2}, *city_.nodes().bkgPanel);
}

/// The gift lies on top. They come once the server has told of both; after some rounds the sign-in no longer waits for the gift, of
/// which a server may say nothing.
void CMainCityUI::popActiveView(bool newDay, int rounds) {
  // Drops a round that is still waiting, so that two calls don't open the same screens twice.
  removeUpdater(pops_);
  pops_ = doLater(25, [this, newDay, rounds] {
    // Waiting for the player to close his windows costs no round; the count is passed on
    // unchanged.
    if (newDay && (BFreshGuide || !isUncovered())) return popActiveView(newDay, rounds);
    // On the ordinary way in, the guide ends the matter instead of delaying it.
    if (BFreshGuide) return;
    // With 20 rounds and a gift that is never parsed, the count falls by one every 25 frames and
    // the 21st run, at 0, goes on: about 525 frames in all. A missing sign status has no such
    // limit and is waited for as long as it takes.
    if (!Logic->signStatus.given() || (rounds > 0 && !KingData->SevenDayGiftData->parsed)) return popActiveView(newDay, rounds - 1);
    const Value status = Logic->getActiviStatus();
    if (status["signStatus"].num() == 1) city_.show("signView");
    if (status["sevenDaySignStatus"].num() == 1) city_.show("sevenDayGiftView");
  });
}

/// Not over the tower and the campaign, a little later over the king's profile, and after a question.
void CMainCityUI::tellPowerRise(int64_t from) {
  if (city_.shown("TowerLayer") || city_.shown("Risk")) return;
  doLater(city_.shown("KingLayer") ? 32 : 10, [this, from] {
    // The old power is handed on unchanged, so the tip still shows the whole rise after the
    // question is answered.
    if (isAsking()) return tellPowerRise(from);
    // The power is read anew after the delay. Gains made meanwhile are counted in, and a rise that
    // was undone shows nothing.
    if (const int64_t power = KingData->heroSets->getTotalFightPower(); power > from) CPowerUpEffect::createTips(from, power);
  });
}

void CMainCityUI::updateKingInfo() {
  const auto& king = *KingData->BaseInfoData;
  auto& head = ui.base_panel.kingHead;
  head.name->setText(king.userName);
  head.country->setKeepSize(true);
  if (king.countryId) head.country->setPicture(resHelper->getCountryMainIconById(king.countryId));
  head.lvbkg.levelinfo->setText(std::to_string(king.usrLv));
  head.head_btn->setKeepSize(true);
  head.head_btn->setPictures(resHelper->getHeadPic(king.icon.text()));
  head.VIP_btn.levelinfo->setText("VIP" + std::to_string(king.vipLv));

  // A full arc of honour is a little more than half of the circle.
  const double honor = king.honor, next = king.nextLvHonor;
  // The middle case also covers a next value of 0, so the division always has a divisor above 0.
  // Honour 300 of 1200 gives 0.25, and 0.25 * 58 = 14.5 is floored to 14 percent of the circle.
  const double share = honor <= 0 ? 0 : next <= honor ? 1 : honor / next;
  // Made on the first call and reused, since this method runs on each update of the king's data.
  if (!ProgressTo) {
    ProgressTo = head.EXPLoadingBar->add(::make<RadialBar>("zhujiemian_jingyantiao.png"));
    ProgressTo->setPositionFraction({0.5f, 0.5f});
    ProgressTo->setRotation(-150);
  }
  ProgressTo->setPercent(float(std::floor(share * 58)));

  auto& shop = ui.base_panel.activityPanel;
  // A value not yet given counts as 2. With 0 the player sees the first-charge button alone, with
  // 1 that button and the month card, with 2 the ordinary charge button and the month card.
  const int64_t recharged = king.firstRecharge.given() ? int64_t(king.firstRecharge) : 2;
  shop.first_charge_btn->setVisible(recharged != 2);
  shop.charge_btn->setVisible(recharged == 2);
  shop.month_card_btn->setVisible(recharged != 0);
  shop.rank_btn->setVisible(king.maxSceneId_1 > 109);  // there are others to compare with once the first chapter is won
}

void CMainCityUI::updateFightPower() {
  const int64_t power = KingData->heroSets->getTotalFightPower();
  ui.base_panel.kingHead.powerinfoAtlasLabel->setNumber(power);
  if (power) Logic->setOldFightPower(power);  // after a reconnect heroes and troop come later
}

// Builds the line from channel tag, sender and words. A world message "hi" from A with vip 3
// becomes "[世界][A 贵族3]:hi". An unknown channel gets no tag, and a voice message without words gets
// "[语音]".
void CMainCityUI::updateChat(const Value& line) {
  if (line.isNothing()) return;
  static const std::map<std::string, std::string> tags{
      {"private", "[私聊]"}, {"world", "[世界]"}, {"guild", "[公会]"}, {"notice", "[全服]"}, {"system", "[系统]"}};
  const auto tag = tags.find(line["channelType"].text());
  std::string text = tag == tags.end() ? "" : tag->second;
  if (line.has("fromUserName")) text += "[" + line["fromUserName"].text() + (line.has("vip") ? " 贵族" + line["vip"].toText() : "") + "]:";
  const auto& words = line["context"].text();
  chatView->setString(text + (words.empty() && line.has("voice") ? "[语音]" : words));
  ui.base_panel.leftPanel.chatPanel.bkgPanel->setVisible(true);
}

/// What was said before goes into the list, not onto the screen.
void CMainCityUI::getChatHistory() {
  // The flag is set after a reply with "contexts" has been stored. Any other reply leaves it
  // unset, so the next enter() asks again.
  if (dataCenter->cache().select("hasGetChatHistory").truthy()) return;
  sendProtocol("GetWorldMsgs", {}, [](const CSockMessage& reply) {
    if (!reply.body.has("contexts")) return;
    const auto& lines = reply.body["contexts"].items();
    // Without the pause the listener set in enter() would call updateChat() for these old lines.
    dataCenter->cache().pauseNotify();
    for (auto line = lines.rbegin(); line != lines.rend(); ++line)
      if (!blackList.count((*line)["fromUserId"].num())) dataCenter->cache().insertPrev("ChatHistory", keptLine(*line));
    dataCenter->cache().resumeNotify();
    dataCenter->cache().update("hasGetChatHistory", true);
  });
}

// The head is moved by code, the rest by the timeline. Its start is set outright after stopping
// the old move, because moveBy is relative: a slide broken off halfway would otherwise leave the
// head out of place. A head 120 high travels 155.
void CMainCityUI::slide(bool in) {
  constexpr float kSeconds = 0.55f;
  const auto& head = ui.base_panel.kingHead;
  const Vec2 place = headPlace_ + Vec2{0, ui.base_panel->size().h}, away{0, head->size().h + 35};
  head->stopActions();
  head->setPosition(in ? place + away : place);
  head->run(act::moveBy(kSeconds, in ? away * -1 : away));
  Timeline::of(*ui)->play(in ? "show" : "hide");
}

void CMainCityUI::hideAni() {
  // Set before the bar starts to leave, since the "HideTopEnd" handler accepts the event in this
  // state alone.
  place_ = Hud::Leaving;
  shield(true);  // a second tap would open a second screen
  slide(false);
  topBar->hideAni();
}

void CMainCityUI::showAni() {
  // If the display is called back while leaving, this makes a late "HideTopEnd" harmless to place_
  // and the shield.
  place_ = Hud::There;
  shield(false);
  slide(true);
  topBar->showAni(true);
}

// Built anew for each tap, so the arguments, such as the king's name, are current. A feature of 0
// means that the way has no condition.
std::vector<CMainCityUI::Entry> CMainCityUI::entries() const {
  const auto& base = ui.base_panel;
  const auto& left = base.leftPanel;
  const auto& top = base.activityPanel;
  const auto& alarm = base.rightbottomPanel;
  const auto& right = alarm.rightbottomPanel;
  return {
      {base.kingHead.head_btn, "KingLayer", 0, Value::list({false, KingData->BaseInfoData->userName.text()})},
      {base.kingHead.VIP_btn, "NobleSysLayer"},
      {left.event_btn, "FriendsCircle"},
      {left.chatPanel.chat_btn, "Chat"},
      {left.test_btn, "TempWarEntry"},
      {left.maintenance_gift_btn, "ActivityAward"},
      {top.month_card_btn, "MonthCard"},
      {top.first_charge_btn, "FirstBuy"},
      {top.charge_btn, "Recharge"},
      {top.rank_btn, "RankingListLayer", 0, false},
      {top.sevenDays_btn, "sevenDayGuideActivities"},
      {top.activity_btn, "ChallengeActivities"},
      {top.activity1_btn, "ActivityLayer", kLiveness},
      {top.money_btn, "PresentGiftActivities"},
      {right.shop_btn, "MainSceneShopLayer"},
      {right.official_btn, "GovPost", kOffices},
      {right.set_btn, "SetLayer"},
      {right.sociaty_btn, "GuildLayer", kGuild},
      {right.dailyFight_btn, "DailyActivity"},
      {alarm.WWOnAir_btn, "GvGShortCut", kConquest, "WW"},
      {alarm.HLG_btn, "GvGShortCut", kConquest, "HLG"},
  };
}

void CMainCityUI::OnBtnClick(Button& sender) {
  const auto& base = ui.base_panel;
  if (base.GodEquip_btn == &sender) return claimGodEquip();
  if (base.rightbottomPanel.rightbottomPanel.gvgbtn == &sender) return openWorld();
  // No return here: the tap goes on to the table, which opens "FirstBuy".
  if (base.activityPanel.first_charge_btn == &sender) firstRechargeAni.remove();
  if (base.rightbottomPanel.GoldWarning_btn == &sender) return void(city_.show("GoldenPKnewsLayer", alarms->takeGoldWarning()));
  if (missions_->onButton(sender)) return;
  for (auto& entry : entries()) {
    // For a feature that isn't open the loop runs on, finds no other entry for the button and ends
    // without a screen.
    if (!(entry.button == &sender) || (entry.feature && !dataCenter->isOpen(entry.feature))) continue;
    city_.show(entry.screen, entry.args);
    return;
  }
}

void CMainCityUI::openWorld() {
  if (!dataCenter->isOpen(kConquest)) return;
  ui.base_panel.rightbottomPanel.rightbottomPanel.gvgbtn.red_point->setVisible(false);
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
}

// Level 24 gets the hint, level 25 may claim. A status that is missing or other than 0 sends
// nothing, and the button goes once the claim has succeeded.
void CMainCityUI::claimGodEquip() {
  constexpr int kLevel = 25, kGodEquip = 3;
  const auto& king = *KingData->BaseInfoData;
  if (king.usrLv < kLevel) CSystemTips::create("君主等级达到25级可领取绝世神兵，主公要加油噢！");
  else if (king.freeArmpieceStatus.given() && king.freeArmpieceStatus == 0)
    pay(*ui.base_panel.GodEquip_btn, "GainGuideItem", Value{{"type", kGodEquip}}, [this] { ui.base_panel.GodEquip_btn->setVisible(false); });
}
}  // namespace qel::ui
