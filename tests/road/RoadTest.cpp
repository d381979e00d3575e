/*
 * Plays the client from the server choice to the city and onwards, with a game server under the
 * test's control at the other end. Each test comes to the server choice first; apart from the one
 * about a new player, they then let `playerGetsThrough` bring them to the city. Faults are laid
 * with `game.spoil` before the step that sends the request concerned, since they lie in wait for
 * it. Progress is made by drawing frames, while `reach` and `until` wait for a screen or a
 * condition. The clock `now`, the connection and the player's data are shared state, so the order
 * of the steps matters.
 */
#include "road/Road.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"

namespace qel::ui {
using RoadTest = Road;

TEST_F(RoadTest, ANewPlayerComesToTheCityAndAKnownOneWithOneTap) {
  game.begin({{"as", "newcomer"}, {"stepId", 100}, {"quiet", 1}});  // nobody leads him
  comeToServerChoice();
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(reach<CCreateUser>("OK_btn"));
  ASSERT_TRUE(reach<CMainCityLayer>());
  const std::string name = KingData->BaseInfoData->userName;
  // Nothing is typed into the creation screen on the way, so a name must have been there without
  // the player's help.
  EXPECT_NE(name, "");

  // The second start must go from the server choice straight to the city, without the creation
  // screen. The same name shows that it is the same player and not another new one.
  start();
  ASSERT_TRUE(serverKnown());
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(reach<CMainCityLayer>());
  EXPECT_EQ(std::string(KingData->BaseInfoData->userName), name);
}

TEST_F(RoadTest, AnUpgradeIsCancelledPaidForOrFinishedByTime) {
  constexpr int64_t kMarket = config::EntityName::shichang;
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  // This changes the server's own record of the player, the last in its list, and not the data of
  // the client.
  game.players().back().builders[2].set("speed", 10000);
  // Both references are kept to the end of the test, so no step below may leave the city or
  // exchange the player's base data.
  auto& city = *shown<CMainCityLayer>();
  const auto& king = *KingData->BaseInfoData;
  // The building is looked up at each call, so a level that changes between two checks is seen.
  const auto level = [] { return int64_t(dataCenter->takeBuildingByEnt(kMarket)->level); };
  const auto wait = [&] {
    for (int i = 0; i < 60; i++) frame();
  };
  // It takes two taps: one on the market's panel and, a frame later, one on a button of the named
  // menu. The menu differs with the state of the building, so the caller has to name the one that
  // fits.
  const auto choose = [&](const char* menu, const char* button) {
    wait();
    Director::get().touches().tap(*city.buildingPanels.at(kMarket)->child("irrBtn"));
    frame();
    Director::get().touches().tap(named(city, menu, button));
    wait();
  };
  // The tap on the layer's button is not yet success: the result is true once the city itself
  // counts the market as upgrading. If the tap fails, `until` isn't tried.
  const auto upgrade = [&] {
    choose("Building_operationMenu_Panel", "levelup_btn");
    return walk::tap<CBuildingUpgradeLayer>("lvup_btn") && until([&] { return city.isUpgrading(kMarket); });
  };
  // Cancelling and paying both pass through a confirmation, so one helper serves both. It needs an
  // upgrade under way, as its menu belongs to that state.
  const auto end = [&](const char* button) {
    choose("Building_levelUPingMenu_PanelPanel", button);
    return walk::tap<CConfirmDialog>("YESbtn") && until([&] { return !city.isUpgrading(kMarket); });
  };
  const int64_t before = level(), wood = king.bronzeNum, gold = king.cash;

  ASSERT_TRUE(upgrade()) << toast();
  // The refund is measured against what is left after paying, and a part of the price is enough.
  // With 1000 before and 900 left, 950 would pass.
  const int64_t left = king.bronzeNum;
  EXPECT_LT(left, wood);
  ASSERT_TRUE(end("cancel_btn"));
  EXPECT_EQ(level(), before);
  EXPECT_GT(king.bronzeNum, left);

  ASSERT_TRUE(upgrade());
  ASSERT_TRUE(end("fast_money_btn"));
  EXPECT_EQ(level(), before + 1);
  EXPECT_LT(king.cash, gold);

  // Nobody ends the third upgrade; it has to run out. The level is then two above the first one,
  // as the cancelled upgrade adds nothing.
  ASSERT_TRUE(upgrade());
  ASSERT_TRUE(until([&] { return !city.isUpgrading(kMarket); }));
  EXPECT_EQ(level(), before + 2);
  // The bar gets time to catch up with the data before its text is compared with the same number
  // in the same format.
  wait();
  EXPECT_EQ(city.uiLayer->topBar->nodes().bkgPanel.infoPanel.topPanel.coinPanel.info->text(), Tools->getResNumString(king.moneyNum.value()));
}

TEST_F(RoadTest, FromHeaderBarToHeaderBarAndBackTheCityHasItsDisplay) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  auto& hud = *shown<CMainCityLayer>()->uiLayer;
  const auto wait = [&] {
    for (int i = 0; i < 60; i++) frame();
  };
  // Gives the first window on the canvas, or an empty reference if there is no canvas or nothing
  // on it. It is asked anew each time, because the windows change with every button.
  const auto open = [] {
    Node* canvas = Director::get().running()->child("childCanvas");
    return Ref<Node>(canvas && !canvas->children().empty() ? canvas->children().front().get() : nullptr);
  };
  wait();
  // The bag comes first and last, so it is opened once from the city and once from the header bar
  // of another window.
  for (const char* button : {"bag_btn", "hero_btn", "VIT_btn", "money_btn", "formation_btn", "godEquip_btn", "bag_btn"}) {
    // With a window open, its own header bar has to do the work; in the first round there is none
    // and the city's bar is used. A window without a header bar falls back to the city's as well.
    const auto bar = open() ? Ref<Node>(open()->child("topBar")).as<CTopBar>() : nullptr;
    (bar ? bar : hud.topBar)->addToTopBar(button);
    wait();
    ASSERT_TRUE(open()) << button;
    CFastBuyLayer::create(config::EntityName::gaimingka);
    wait();
    ASSERT_TRUE(walk::tap<CFastBuyLayer>("numbkg")) << button;
    wait();
    ASSERT_TRUE(walk::tap<CNumKeyboard>("btn_sure")) << button;
    // The purchase layer is taken away before the next round, which puts up its own.
    shown<CFastBuyLayer>()->remove();
  }
  // One tap on the back button must leave the canvas empty after seven openings, so the windows
  // may not pile up.
  Director::get().touches().tap(named(*open(), "backBtn"));
  wait();
  EXPECT_FALSE(open());
  EXPECT_EQ(hud.place(), Hud::There);
}

TEST_F(RoadTest, AnotherSceneOpensWithItsDataOrThePlayerStaysWhereHeWas) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  // `try_emplace` leaves a maker that is already registered as it is; the plain scene is put in
  // only where there is none.
  CSceneManager::makers.try_emplace(SceneId::World_Map, CTools::createScene);
  game.answer("GetGlobalCity", Value::table());
  for (const auto& [fault, text] : {std::pair{"error 1094", "铜币不足！"}, {"silence", "网络状况不佳"}}) {
    // The fault meets the request that the loading screen waits for. One is an answer with an
    // error, the other no answer at all, and each has its own message; both must end in the old
    // city.
    game.spoil("GetGoldMine", fault);
    SceneManager->pushSceneWithLoading(SceneId::World_Map);
    ASSERT_TRUE(reach<CLoading>());
    ASSERT_TRUE(reach<CMainCityLayer>()) << fault;
    EXPECT_EQ(SceneManager->getCurRunningSceneId(), SceneId::Main_City);
    EXPECT_EQ(toast(), text);
  }

  // Now the first request is answered well and the second one fails, so a half successful load
  // must lead back too.
  game.answer("GetGoldMine", Value::table());
  game.spoil("GetGlobalCity", "error 1094");
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  // Ninety frames of 1/45 second make two seconds. The loading screen has to be there still, as
  // neither answer has been dealt with.
  for (int i = 0; i < 90; i++) MainThread::run(), Director::get().frame(1 / 45.f);  // all is read before both answers come together
  ASSERT_TRUE(isShown<CLoading>());
  ASSERT_TRUE(reach<CMainCityLayer>());

  // No new fault is laid, so the same change of scene must now succeed. The way back passes
  // through the loading screen as well.
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  EXPECT_TRUE(until([] { return SceneManager->getCurRunningSceneId() == SceneId::World_Map; }));
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CLoading>());
  EXPECT_TRUE(reach<CMainCityLayer>());
}

TEST_F(RoadTest, ALostLinkLeadsBackToTheCityOrToTheLogin) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  // The first row has no request and no fault: it is a plain restart of the server. The others add
  // trouble at one stage of the reconnection.
  const std::pair<const char*, const char*> troubles[] = {
      {"", ""}, {"connect", "restart 3000"}, {"Login", "reset"}, {"Login", "silence"}, {"GetUser", "error 1094"}, {"FreshCastleData", "reset"}};
  for (auto [request, fault] : troubles) {
    if (*request) game.spoil(request, fault);
    game.restart(0);
    // The old city has to be gone first, or `playerGetsThrough` could be content with the screen
    // from before the break.
    ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); }));
    ASSERT_TRUE(playerGetsThrough()) << request << " " << fault << ": " << toast();
    EXPECT_TRUE(until([] { return KingData->BaseInfoData->userId != 0; }));
    for (int i = 0; i < 120; i++) frame();  // a decision may still be due
    EXPECT_TRUE(playerGetsThrough());
  }
}

TEST_F(RoadTest, ALinkThatGoesDeafOnTheWayToAnotherSceneIsGivenUp) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  for (int i = 0; i < 90; i++) frame();
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  // At most 540 frames are drawn, 12 seconds for the director and 11880 ms on the clock. The steps
  // are made by hand instead of with `frame()`, so that the client goes on alone. The loop ends
  // early once the connection leaves its working state.
  for (int i = 0; i < 12 * 45 && connection->state() == CSockConnection::state_working; i++) {  // the server stands still
    holdClock(now += 22);
    MainThread::run();
    Director::get().frame(1 / 45.f);
  }
  EXPECT_EQ(connection->state(), CSockConnection::state_idle);
  ASSERT_TRUE(reach<CLoading>());
  EXPECT_TRUE(reach<CMainCityLayer>());
  // Being back in the city isn't enough: the link that was given up must have been replaced by a
  // working one.
  EXPECT_EQ(connection->state(), CSockConnection::state_working);
}

TEST_F(RoadTest, AChangeOfNetworkWhileReconnectingBeginsItAnew) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  // The unanswered login keeps the first reconnection hanging on the loading screen, where the
  // second change of network meets it.
  game.spoil("Login", "silence");
  Logic->doConnectionChange();
  ASSERT_TRUE(reach<CLoading>());
  Logic->doConnectionChange();
  for (int i = 0; i < 90; i++) frame();
  ASSERT_TRUE(reach<CMainCityLayer>());
  // The attempt that was dropped may not report its failure after the new one has succeeded.
  EXPECT_EQ(toast(), "");
  EXPECT_TRUE(KingData->BaseInfoData->userId != 0);

  Logic->doLogout();
  EXPECT_TRUE(reach<CLoginLayer>());
}

TEST_F(RoadTest, NoTroubleOfTheServerFreezesAScreen) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  const std::pair<const char*, std::vector<const char*>> troubles[] = {
      {"connect", {"reset"}},
      {"Login", {"silence", "late 3000", "half", "error 1004", "restart 2000"}},
      {"GetUser", {"reset", "error 1004"}},
      {"GetBuildings", {"close"}}};
  for (auto& [request, faults] : troubles)
    for (const char* fault : faults) {
      // Each of the nine faults gets a new server screen and is laid after it has been opened, so
      // that it strikes on the way into the game.
      startOn<CSelectServerLayer>(Login::inst().takeToken());
      game.spoil(request, fault);
      EXPECT_TRUE(playerGetsThrough()) << request << " " << fault << ": " << toast();
    }
}
}  // namespace qel::ui
