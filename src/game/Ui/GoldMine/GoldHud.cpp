/*
 * Drives the controls that lie over the gold-mine map: the player's armies, his army orders, the
 * area's phase, the contest's score and the buttons that open other windows. The constructor
 * subscribes to events and server messages; refreshOnce() fills in what belongs to the area, while
 * refreshUI() redraws whatever depends on the player's part in it. Most state is read from the
 * shared GoldMineWarData and the player's base info rather than kept here. Countdowns close the
 * loop: when one runs out, it asks the server or refreshes its own display again.
 */
#include "game/Ui/GoldMine/GoldHud.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CFastBuyUseLayer.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/GoldMine/CGoldContestLayer.h"
#include "game/Ui/GoldMine/CGoldItemLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineMiniMapLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using namespace GOLD;

// The slots stand in the order of army types, so slot 0 is type 1; refreshArmyPanel() and
// OnBtnClick() rely on that. The callbacks registered below hold this, so the object has to live
// as long as they can be called.
GoldHud::GoldHud(CGoldMineLayer& layer, config::ui::goldMine::Golden_UI_Layer& nodes)
    : layer_(layer), ui(nodes), armies_{ui.bkgPanel.armyPanel.army(1), ui.bkgPanel.armyPanel.army(2), ui.bkgPanel.armyPanel.army(3)}, reports_(layer),
      tasks_(layer, ui.bkgPanel.messagePanel.taskPanel) {
  layer.listen("BaseInfoUpdate", [this] {
    showPoints();
    loadReports();
  });
  layer.listen("GoldMinePlayerMeDataUpdate", [this] { refreshUI(); });
  layer.listen("NotifyEventMessage", [this](const Value& type) { onNotify(type.text()); });
  layer.listenCache("ChatHistory", {.onInsert = [this](const Value& line) { onChat(line); }});
  layer.registerCmd("CReportMsg", [this](const CSockMessage& message) {
    if (reports_.announce(message.body)) ui.bkgPanel.messagePanel.PK_btn.red_point->setVisible(true);
  });
  layer.registerCmd("InvoteMsg", [this](const CSockMessage& message) {
    constexpr int kCollect = 3;
    if (message.body["inviteType"].num() == kCollect) ui.bkgPanel.messagePanel.invite_btn.red_point->setVisible(true);
  });
  layer.registerCmd("GoldWinStateMsg", [this](const CSockMessage& message) {
    // Score messages count only while the contest runs and only in an area shared by two
    // countries.
    if (gold::contestRuns() && GoldMineWarData->oreType == ORE_TYPE::LARGE) showContest(message.body);
  });
}

void GoldHud::refreshOnce() {
  auto& panel = ui.bkgPanel;
  const Row area = layer_.map->area;
  const bool large = area.num("oreType") == ORE_TYPE::LARGE;
  panel.namePanel.infobkg.name->setText(area.text("name"));
  // Players present against the area's limit, such as 12/40.
  panel.namePanel.infobkg.count.info->setText(std::to_string(goldMineWar->getPlayers().size()) + "/" + area.text("maxNum"));
  panel.namePanel.typebkg.name->setText(large ? "富矿区" : "小矿区");
  panel.miniMapPanel.Map_btn_L->setVisible(large);
  panel.miniMapPanel.Map_btn_S->setVisible(!large);
  askPhase();
  // Only a shared area has two countries to compare, and before the contest opens there is no
  // score to ask for.
  if (!large || GoldMineWarData->sts == CONTEST::CLOSED) return;
  layer_.sendProtocol("GetGoldActView", {{"goldMineId", goldMineWar->getGoldMineId()}}, [this](const CSockMessage& reply) {
    const Value &first = reply.body["goldCountry1"], &second = reply.body["goldCountry2"];
    // Reshapes the nested reply into the flat fields of "GoldWinStateMsg", so showContest() can
    // take either source.
    showContest({{"countryId1", first["countryId"]}, {"gold1", first["totalGoldNum"]}, {"countryId2", second["countryId"]}, {"gold2", second["totalGoldNum"]}});
  });
}

// Decides what is visible from two questions: has the player entered the area, and does it belong
// to his country. Entering shows the armies, messages and the way to his base; a countryman who
// has not entered still sees his gold and army orders. In the guide's area the orders, messages
// and title stay hidden.
void GoldHud::refreshUI() {
  if (!goldMineWar) return;
  auto& panel = ui.bkgPanel;
  const auto& record = *GoldMineWarData;
  loadReports();
  const int64_t own = KingData->BaseInfoData->countryId;
  const bool in = record.enter, small = record.oreType == ORE_TYPE::SMALL, fresh = record.oreType == ORE_TYPE::FRESH;
  const bool ours = own == record.countryIdL || own == record.countryIdR;
  for (auto& army : armies_) army->setVisible(in);
  panel.armyPanel.collectPanel->setVisible(in || ours);
  panel.armyPanel.junlingPanel->setVisible(!fresh && (in || ours));
  for (const Ref<Button>& button : std::vector<Ref<Button>>{panel.messagePanel.PK_btn, panel.messagePanel.invite_btn, panel.messagePanel.item})
    button->setVisible(in && !fresh);
  panel.locationPanel.MYCity_btn->setVisible(in);
  panel.LookPanel->setVisible(!in);
  // In a small area of another country the look-on panel explains why the player can't build here.
  if (!in && small && !ours) {
    panel.LookPanel.info_0->setText("非本国边境金矿，不可筑城采集");
    panel.LookPanel.info_0->setTextColor({235, 36, 21});
  }
  if (fresh) panel.titlePanel->setVisible(false);
  // The report mark goes out only when there is no report at all, so a refresh doesn't swallow
  // unseen news. The invitation mark is cleared on each refresh.
  if (reports_.me.told.empty() && reports_.guild.told.empty()) panel.messagePanel.PK_btn.red_point->setVisible(false);
  panel.messagePanel.invite_btn.red_point->setVisible(false);
  showPoints();
  refreshPoints();
  layer_.refreshMinimapColor();
  if (in) refreshArmyPanel();
}

/// At first, and whenever the player belongs to another guild.
void GoldHud::loadReports() {
  const int64_t guild = KingData->BaseInfoData->guildId;
  // The new guild is stored before the comparison is made, so the frequent calls from refreshUI()
  // and "BaseInfoUpdate" load nothing while the guild stays the same.
  if (std::exchange(guild_, guild) != guild) reports_.load();
}

void GoldHud::showPoints() {
  const auto& panel = ui.bkgPanel.armyPanel;
  const auto& me = *KingData->BaseInfoData;
  panel.collectPanel.bkg.num->setText(std::to_string(me.userGoldNum));
  panel.junlingPanel.num->setText(std::to_string(me.actionPoint) + "/" + std::to_string(me.actionLimit));
}

/// The next army order comes every quarter of an hour, up to the limit.
void GoldHud::refreshPoints() {
  constexpr int64_t kQuarter = 900000;
  const auto& label = ui.bkgPanel.armyPanel.junlingPanel.CD;
  auto& me = *KingData->BaseInfoData;
  // At the limit, or without a known time, nothing is counted down.
  const bool counts = me.actionPoint < me.actionLimit && me.actionPointTime;
  label->setVisible(counts);
  // Stopped before the early return, or an old countdown would run on behind the hidden label.
  stopCountDown(*label);
  if (!counts) return;
  // Moves a time that has passed to the next quarter still ahead. If it is 2000000 ms late, two
  // whole quarters have gone by, so three are added and 700000 ms remain. Exactly on time, late is
  // 0 and one quarter is added. The countdown therefore never starts at zero and calls back at
  // once.
  if (const int64_t late = -Tools->getDuringTime(me.actionPointTime); late >= 0) me.actionPointTime += (late / kQuarter + 1) * kQuarter;
  countDown(*label, me.actionPointTime, [this] { refreshPoints(); });
}

void GoldHud::refreshArmyPanel() {
  for (int64_t type = 1; type <= 3; type++) {
    const auto& slot = armies_[size_t(type - 1)];
    const auto army = gold::myArmy(type);
    slot->setVisible(army != nullptr);
    if (!army) continue;
    const auto state = gold::stateOf(*army);
    // Zero means the army has nothing to wait for, and the text set below stays.
    const int64_t until = gold::busyUntil(*army);
    // Only a guarding army has a host, and he may be unknown here; the slot then shows a general
    // text instead of his name.
    const auto host = state == gold::State::Guards ? gold::user(army->armyUserId) : nullptr;
    slot.type->setPicture(gold::typePicture(type));
    slot.state->setPicture(gold::statePicture(state));
    slot.LoadingBar->setPercent(state == gold::State::Hurt ? 0 : float(army->armyPercent));
    // An earlier countdown must end first, or it would overwrite the text and report an arrival
    // that no longer holds.
    stopCountDown(*slot.CD);
    slot.CD->setText(host ? host->userName.text() : state == gold::State::Guards ? "驻守中" : "待命");
    if (!until) continue;
    // Type, state and position are captured as they are now, since the record may have changed by
    // the time the countdown ends.
    countDown(*slot.CD, until, [this, type, state, pos = army->pos.value()] {
      // A healed army has to be fetched from the server. Whatever the army was busy with, the
      // layer is told afterwards, which is also what moves the guide's script on.
      if (state == gold::State::Hurt) layer_.sendProtocol("GetGoldArmy", {{"myPos", pos}, {"goldMineId", goldMineWar->getGoldMineId()}});
      layer_.onArmyArrived(type);
    });
  }
}

/// Shows where an army is; one on the march also says what can be done with it.
void GoldHud::jumpToArmy(int64_t armyType) {
  // Troops may be hidden at the present zoom, so the map returns to scale 1 and shows them before
  // the jump.
  if (!goldMineWar->getScaleTroopShow()) {
    layer_.map->zoomTo(1);
    goldMineWar->showTroop(true);
  }
  const auto army = gold::myArmy(armyType);
  if (!army) return;
  const auto troop = goldMineWar->getTroop(army->id);
  // A missing troop, or one that isn't marching, gives no position. The view then goes to a base
  // instead: the host's for a guarding army, otherwise the player's own.
  if (const auto at = troop && troop->isMarching() ? troop->getPos() : std::nullopt) {
    layer_.jumpToPos(*at);
    return troop->clickPanel();
  }
  const auto host = gold::stateOf(*army) == gold::State::Guards ? gold::user(army->armyUserId) : gold::me();
  if (host) layer_.jumpToBase(host->pointId);
}

/// The area's phase with its countdown. What has run out, was refused or not answered is asked for again after some seconds.
void GoldHud::askPhase() {
  constexpr int kPatience = 5;
  const auto& panel = ui.bkgPanel.titlePanel;
  layer_.sendProtocol("LookGoldMine", {}, [this, panel](const CSockMessage& reply) {
    auto& record = *GoldMineWarData;
    record.goldArriveTime = reply.body["goldArriveTime"].num();
    record.goldStatus = reply.body["goldStatus"].num();
    panel.state->setText(TextTools::getGVGGoldTips(int(record.goldStatus)));
    panel->setVisible(record.oreType != ORE_TYPE::FRESH);
    // A countdown starts only for a time still ahead; with one already past it would end at once
    // and send request after request.
    if (Tools->getDuringTime(record.goldArriveTime) > 0) countDown(*panel.CD, record.goldArriveTime, [this] { askPhase(); });
  });
  // Runs whether or not a reply came. The delay is counted in frames, so at 30 frames a second
  // five seconds are 150. If the stored time is still not ahead by then, the question is repeated,
  // and so on until it is.
  layer_.once([this] {
    if (Tools->getDuringTime(GoldMineWarData->goldArriveTime) <= 0) askPhase();
  }, kPatience * CUpdater::framePerSec());
}

void GoldHud::onNotify(std::string_view type) {
  if (type == "GoldActStart" || type == "GoldActEnd") {
    // The shared record is changed here, so other windows and later score messages see the new
    // phase too.
    GoldMineWarData->sts = type == "GoldActEnd" ? CONTEST::OVER : CONTEST::RUNS;
    setButtonGlow(*ui.bkgPanel.barPanel.view_btn, type == "GoldActStart");
  }
  if (type == "GoldMissionRefreash") tasks_.doGoldMissionData();
}

// Expects the flat fields countryId1, gold1, countryId2 and gold2. The panel becomes visible only
// here, once there are figures to show.
void GoldHud::showContest(const Value& told) {
  const auto& panel = ui.bkgPanel.barPanel;
  panel.country_1->setPicture(resHelper->getCountryIconById(told["countryId1"].num()));
  panel.country_2->setPicture(resHelper->getCountryIconById(told["countryId2"].num()));
  panel.data_1->setText(gold::amount(told["gold1"].num()));
  panel.data_2->setText(gold::amount(told["gold2"].num()));
  showShares(*panel.barbkg.LoadingBar_1, *panel.barbkg.LoadingBar_2, told["countryId1"], told["gold1"], told["countryId2"], told["gold2"]);
  panel->setVisible(true);
  setButtonGlow(*panel.view_btn, gold::contestRuns());
}

/// Who writes to the player lets the chat's point light up; what people of this area say to all shows above their bases.
void GoldHud::onChat(const Value& line) {
  const std::string channel = line["channelType"].text();
  const int64_t from = line["fromUserId"].num();
  // The player's own lines come back through the same cache and must not light the mark.
  if (channel == "private" && !dataCenter->isThisMe(from, line["fromUserName"].text())) ui.bkgPanel.messagePanel.chat_btn.red_point->setVisible(true);
  if (channel != "world" || !from || !goldMineWar) return;
  // Somebody without a base in this area has no player object, and his line is passed over.
  if (const auto player = goldMineWar->getPlayer(from)) player->newMessage(line["context"].text());
}

// The two buttons lie outside the hidden panel and take turns, so the one that brings everything
// back stays within reach.
void GoldHud::showAll(bool on) {
  ui.bkgPanel->setVisible(on);
  ui.cleanPanel.clean_UI_btn->setVisible(on);
  ui.cleanPanel.out_UI_btn->setVisible(!on);
  goldMineWar->showTroop(on);
}

void GoldHud::OnBtnClick(Button& sender) {
  if (!goldMineWar) return;
  const auto& panel = ui.bkgPanel;
  const auto& messages = panel.messagePanel;
  const auto open = [this](const char* screen, const Value& args = {}) {
    // If the screen is already open on this layer, a second click does nothing rather than stack
    // another copy.
    for (auto& child : layer_.children())
      if (const auto* layer = dynamic_cast<Layer*>(child.get()); layer && layer->screen == screen) return;
    if (auto made = makeCityScreen(cityScreen(screen), args)) placeCityScreen(cityScreen(screen), layer_, Level::Window, made.take());
  };
  // The slots are compared first; the index plus one is the army type.
  for (size_t i = 0; i < armies_.size(); i++)
    if (armies_[i] == &sender) return jumpToArmy(int64_t(i) + 1);
  if (ui.cleanPanel.backPanel.back_btn == &sender) {
    SceneManager->popSceneWithLoading();
  } else if (ui.cleanPanel.clean_UI_btn == &sender || ui.cleanPanel.out_UI_btn == &sender) {
    // Both buttons share this branch: pressing the "out" one passes true and shows the controls,
    // the "clean" one passes false.
    showAll(ui.cleanPanel.out_UI_btn == &sender);
  } else if (messages.item == &sender) {
    goldWindows::open<CGoldItemLayer>();
  } else if (messages.chat_btn == &sender) {
    // Opening the window counts as having seen the news, so its mark goes out first.
    messages.chat_btn.red_point->setVisible(false);
    open("Chat");
  } else if (messages.PK_btn == &sender) {
    messages.PK_btn.red_point->setVisible(false);
    goldWindows::open<CGoldenPKnewsLayer>(reports_);
  } else if (messages.invite_btn == &sender) {
    messages.invite_btn.red_point->setVisible(false);
    goldWindows::open<GoldenUnionInviteLayer>(Value(goldMineWar->getGoldMineId()));
  } else if (panel.locationPanel.MYCity_btn == &sender) {
    if (const auto me = gold::me()) layer_.jumpToBase(me->pointId);
  } else if (panel.armyPanel.junlingPanel.add_btn == &sender) {
    CFastBuyUseLayer::create(config::EntityName::daxingjunling);
  } else if (panel.armyPanel.collectPanel.btn == &sender) {
    open("MysteryShop", Value::list({false, "gold"}));
  } else if (panel.help_Btn == &sender) {
    goldWindows::open<CHelp>("rule_gold");
  } else if (panel.miniMapPanel.Map_btn_L == &sender || panel.miniMapPanel.Map_btn_S == &sender) {
    goldWindows::open<CGoldMineMiniMapLayer>(GoldMineWarData->oreType);
  } else if (panel.barPanel.view_btn == &sender) {
    if (GoldMineWarData->sts == CONTEST::CLOSED) CSystemTips::create("活动尚未开启，敬请期待！");
    else goldWindows::open<CGoldContestLayer>();
  } else {
    // Any button not known here belongs to the task panel.
    tasks_.OnBtnClick(sender);
  }
}
}  // namespace qel::ui
