/*
 * Draws what lies over the world map and answers its buttons. gold_ decides which of the two
 * panels and clocks DoData() shows, and DoData() runs on entering and whenever CityDataReceived
 * comes, reading the shared records in WorldMapData. A touch on a tab changes gold_, moves the
 * glow and sends "switchTag"; the panels themselves change with the next DoData(). The red points
 * come partly from flags in Logic and KingData, partly from messages that arrive while the layer
 * is open.
 */
#include "game/Ui/WorldMap/CBigMapUI.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/TextTools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
namespace {
// The icons and the counts both go by this order, so row 1 shows country 2 and counts its cities.
constexpr int kRows[] = {2, 3, 1};  // countries, from above
// Serves both as the key of the flag in Logic and as the text compared in NotifyEventMessage, so
// it must match what is sent.
constexpr char kInvited[] = "NewWarInvote";
}  // namespace

// A map type of 3 starts on the mines, any other on the war cities. The clocks get functions
// rather than values, so each call reads the records as they are then.
CBigMapUI::CBigMapUI()
    : gold_(Logic->getBigMapType() == 3),
      war_(*this, ui.bkgPanel.Panel_WW.titlePanel,
           [] {
             const auto& state = *WorldMapData->GlobalCityData;
             return PhaseClock::Phase{TextTools::getGVGPeriodTips(int(state.currPeriod)), state.endTime};
           }),
      mine_(*this, ui.bkgPanel.Panel_Gold.titlePanel, [] {
        const auto& state = *WorldMapData->GlobalCityData;
        return PhaseClock::Phase{TextTools::getGVGGoldTips(int(state.goldStatus)), state.goldArriveTime};
      }) {
  auto& panel = ui.bkgPanel.Panel_WW;
  for (int i = 0; i < 3; i++) panel.reportPanel.cityCount_List_(i + 1).country->setPicture(resHelper->getWorldWarAllCountryIcon(kRows[i]));
  // The flag covers invitations from before this layer was made; the NotifyEventMessage listener
  // below covers those that come later.
  panel.leftDownPanel.invite_btn.red_point->setVisible(Logic->checkNotifyEventFlag(kInvited));
  registerCmd("InvoteMsg", [this](const CSockMessage& message) {
    constexpr int kToMine = 3;
    // Other invite types are passed over here; the war invitation has its own way through
    // NotifyEventMessage.
    if (message.body["inviteType"].num() == kToMine) ui.bkgPanel.Panel_Gold.leftDownPanel.invite_btn.red_point->setVisible(true);
  });
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == kInvited) ui.bkgPanel.Panel_WW.leftDownPanel.invite_btn.red_point->setVisible(true);
  });
  listen("CityDataReceived", [this] { DoData(); });
  choose(gold_);
}

void CBigMapUI::enter() { DoData(); }

void CBigMapUI::DoData() {
  ui.bkgPanel.Panel_WW->setVisible(!gold_);
  ui.bkgPanel.Panel_Gold->setVisible(gold_);
  // Only the clock of the panel in view is refreshed; the other catches up when DoData() runs
  // after a switch.
  gold_ ? mine_.refresh() : war_.refresh();
  countCities();
}

void CBigMapUI::countCities() {
  constexpr int64_t kMarks = 5;
  for (int i = 0; i < 3; i++) {
    int64_t held = 0;
    // Cities with ids above kSlots are left out. The comparison adds 1 or 0.
    for (auto& [id, city] : WorldMapData->GlobalCityData->globalCitys) held += id <= world::kSlots && city->countryId == kRows[i];
    auto& row = ui.bkgPanel.Panel_WW.reportPanel.cityCount_List_(i + 1).city_panel;
    // A country with 3 cities shows marks 1 to 3; one with 7 shows all five and "more".
    for (int mark = 1; mark <= kMarks; mark++) row.city_(mark)->setVisible(mark <= held);
    row.more->setVisible(held > kMarks);
  }
}

void CBigMapUI::refreshRedPoints() {
  auto& tabs = ui.bkgPanel.rightDown_Panel.tagPanel;
  tabs.WW_btn.red_point->setVisible(KingData->redPointBigMap.fengdi);
  tabs.gold_btn.red_point->setVisible(KingData->redPointBigMap.bianjing);
}

void CBigMapUI::choose(bool gold) {
  gold_ = gold;
  // Removed before the handle is overwritten below, or the old tab would keep its glow with
  // nothing left to reach it by. The first call, from the constructor, meets an empty handle.
  chosen_.remove();
  auto& tabs = ui.bkgPanel.rightDown_Panel.tagPanel;
  const Ref<Button> tab = gold ? Ref<Button>(tabs.gold_btn) : Ref<Button>(tabs.WW_btn);
  chosen_ = effectLoader->createEffect({.file = "res/effect_plist/DaDiTuXuanZhong", .ani = "huoyan", .loop = true, .zOrder = -1}, tab.get()).start();
  chosen_.node->setPosition({tab->size().w / 2, 0});
  chosen_.node->setScale(0.45f);  // around the one sign
}

/// Opens a screen of the table over the map, as the city does.
void CBigMapUI::openScreen(std::string_view name, const Value& args) {
  const auto& screen = cityScreen(name);
  // A screen of this name that is already open stays as it is, so repeated touches don't stack
  // copies.
  for (auto& open : children())
    if (const auto* layer = dynamic_cast<Layer*>(open.get()); layer && layer->screen == name) return;
  // makeCityScreen() may give nothing, and then nothing is placed.
  if (auto made = makeCityScreen(screen, args)) placeCityScreen(screen, *this, Level::Window, made.take());
}

void CBigMapUI::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  auto& war = panel.Panel_WW.leftDownPanel;
  auto& mine = panel.Panel_Gold.leftDownPanel;
  const auto& tabs = panel.rightDown_Panel.tagPanel;
  if (panel.rightDown_Panel.close.close_btn == &sender) {
    // While checkTutorial() holds, the city is loaded in place of this scene, whatever lies
    // beneath; otherwise the scene below comes back.
    Logic->checkTutorial() ? SceneManager->replaceSceneWithLoading(SceneId::Main_City) : SceneManager->popSceneWithLoading();
  } else if (const bool toGold = tabs.gold_btn == &sender; toGold || tabs.WW_btn == &sender) {
    // Touching the tab already chosen neither restarts the glow nor sends the event.
    if (toGold == gold_) return;
    // Comes before the event, so a listener that has DoData() run gets the panel of the new tab.
    choose(toGold);
    eventManager->sendEvent("switchTag", toGold ? "gold" : "WW");
  } else if (war.chat_btn == &sender || mine.chat_btn == &sender) {
    openScreen("Chat");
  } else if (war.invite_btn == &sender) {
    if (WorldMapData->GlobalCityData->currPeriod == signup::SignUp) openScreen("WarInvite");
    else CSystemTips::create("非国战玩家报名阶段，暂无国战邀请信息。");
    // A touch counts as having seen the invitation, even outside the sign-up period when only the
    // tip appears. Without clearing the flag the red point would be back the next time the layer
    // is made.
    Logic->clearNotifyEventFlag(kInvited);
    war.invite_btn.red_point->setVisible(false);
  } else if (mine.invite_btn == &sender) {
    openScreen("GoldInvite", KingData->BaseInfoData->goldId.value());
    mine.invite_btn.red_point->setVisible(false);
  } else if (war.rank_btn == &sender) {
    openScreen("SeasonRank");
  } else if (mine.rank_btn == &sender) {
    openScreen("GoldenPKnewsLayer", Value::list({Value(), "bigMap"}));
  } else if (panel.Panel_WW.help_btn == &sender) {
    add(::make<CHelp>("rule_worldwar"), Level::Window);
  } else if (panel.Panel_Gold.help_btn == &sender) {
    add(::make<CHelp>("rule_gold2"), Level::Window);
  }
}
}  // namespace qel::ui
