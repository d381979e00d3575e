/*
 * Runs the whole city screen against a made-up player and server. The fixture fills the data,
 * creates the scene and keeps the layer and its map; tests then tap buildings, drag the map, read
 * the requests that went out and answer them. Most checks follow one path: a tap opens a menu or
 * window, that sends a request, and the reply or push changes the data and with it the display.
 * The data objects, the Director and the table of screens are shared, so changes to them are
 * undone where later steps depend on it.
 */
#include "game/Ui/MainCity/CMainCityLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTroopInfoData.h"
#include "game/Data/CWarData.h"
#include "game/Data/Roots.h"
#include "game/Logic/ChatIntake.h"
#include "game/Logic/Logic.h"
#include "game/Tools/EffectLoader.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CGuildTips.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CPowerUpEffect.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Tools/Levels.h"
#include "game/config/EntityName.h"
#include "layouts/ui/common/bombTips.h"
#include "support/Stage.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// A player of level 30 in his city: a market of level 10, and a builder.
struct MainCityTest : Stage {
  // The roots, the data centre, the logic and the effect loader must exist before data is parsed,
  // and the data before the scene is created. The city is fetched after 40 ticks, when it is
  // running.
  MainCityTest() {
    data::makeRoots();
    dataCenter = std::make_shared<CDataCenter>();
    Logic = std::make_shared<CLogic>();
    effectLoader = std::make_shared<EffectLoader>();
    KingData->BaseInfoData->parse(Value{
        {"usrLv", 30},
        {"stepId", 100},
        {"maxSceneId_1", 401},
        {"countryId", 2},
        {"moneyNum", 99999},
        {"moneyCapacity", 200000},
        {"cash", 100000},
        {"bronzeNum", 900000},
        {"hpPoint", 5},
        {"hpPointLimit", 9},
        {"casLv", 5},
        {"rangeValue", 3},
        {"nextLvRangeValue", 9},
        {"casBList", Value::list({Value{{"casBuilderId", 4}, {"builderType", 1}, {"speed", 10}, {"status", 0}}})}});
    setMarket();
    CMainCityLayer::provide();
    Director::get().replace(CMainCityLayer::createScene());
    tick(40);
    city = CMainCityLayer::running();
    map = city->nodes().bkgPanel.mainMap;
  }
  // The scenes are reset while the loader, the logic and the data centre still exist; those then
  // go in the reverse of the order in which they came.
  ~MainCityTest() override {
    makeTopBar = nullptr;
    cityHud = [] { return Hud::None; };
    Director::get().reset();
    effectLoader = nullptr;
    Logic = nullptr;
    dataCenter = nullptr;
  }
  // Without a finish time the market stands idle at level 10. With one it is being raised by
  // builder 4, the one the constructor gave the player; the comma puts both values under the one
  // condition.
  void setMarket(Value finishTime = {}) {
    Value market{{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 10}};
    if (!finishTime.isNothing()) market.set("finishTime", finishTime), market.set("casBuilderId", 4);
    KingData->BuildingsData->parse(Value{{"buiList", Value::list({market})}});
  }
  /// Draws a finger over open ground in steps of that size.
  void drag(Vec2 step, int steps, int finger = 0) {
    auto& touches = Director::get().touches();
    Vec2 at{480, 100};
    touches.began(finger, at);
    // Each step moves on from the last place, so 10 steps of {5, 3} make a way of {50, 30}.
    for (int i = 0; i < steps; i++) touches.moved(finger, at = at + step);
    touches.ended(finger, at);
  }
  // A tap on a building toggles its menu, so calling this twice in a row opens and closes it.
  void tapSpot(int64_t entId) {
    Director::get().touches().tap(*city->buildingPanels.at(entId)->child("irrBtn"));
    tick();
  }
  Ref<CMainCityLayer> city;
  Ref<Node> map;
};

TEST_F(MainCityTest, ARisenFightPowerIsShown) {
  // Hero 1 has to be in the troop, since it is the troop's power that is watched.
  WarData->TroopInfoData->parse({{"troop", {{"heroIds", Value::list({1})}}}}, 10252);
  const auto setPower = [&](int power) {
    KingData->heroSets->parse(Value{{"heroList", Value::list({Value{{"heroId", 1}, {"sysHeroId", 80001001}, {"fightPower", power}}})}}, 10070);
    tick(12);
  };
  setPower(300);
  EXPECT_FALSE(CPowerUpEffect::inst()) << "the heroes have only come";
  setPower(500);
  ASSERT_TRUE(CPowerUpEffect::inst());
  // Removed by hand, so that the check after the fall to 400 can't find the old effect.
  CPowerUpEffect::inst()->remove();
  setPower(400);
  EXPECT_FALSE(CPowerUpEffect::inst());
}

TEST_F(MainCityTest, TheMapFollowsAFingerToItsEdges) {
  drag({5, 3}, 10);
  // The map began at {480, 320}.
  EXPECT_EQ(map->position(), (Vec2{530, 350}));
  drag({5, 0}, 200);
  // 200 steps of 5 would lead to 1530, but the map stops at 800.
  EXPECT_EQ(map->position().x, 800);
  drag({-5, 0}, 400);
  EXPECT_EQ(map->position().x, 960 + 50 - 800);  // a strip stays beyond the right edge
}

TEST_F(MainCityTest, TheMapFillsAWindowThatHasGrown) {
  drag({5, 0}, 200);
  Director::get().setWindow(1560, 640);
  tick(2);
  const Rect place = map->worldBox();
  // The map must still cover the wider window from 0 to 1560, though it had been dragged to its
  // edge before.
  EXPECT_TRUE(place.x <= 0 && place.x + place.w >= 1560) << place.x;
  Director::get().setWindow(960, 640);
}

TEST_F(MainCityTest, AFlickGlidesAndATouchStopsIt) {
  drag({5, 0}, 2);
  tick(10);
  // Steps of 5 are too slow for a flick: the map stays where the finger left it, at 480 + 10.
  EXPECT_EQ(map->position().x, 490);
  drag({12, 0}, 2);
  tick(3);
  const float soon = map->position().x;
  // Steps of 12 carry it to 514, and it goes on gliding from there after the finger has lifted.
  EXPECT_GT(soon, 514);
  Director::get().touches().began(0, {480, 100});
  tick(10);
  EXPECT_EQ(map->position().x, soon);
}

TEST_F(MainCityTest, TwoFingersZoomWithinBounds) {
  auto& touches = Director::get().touches();
  touches.began(0, {440, 100});
  touches.began(1, {480, 100});
  // The fingers start 40 apart. One unit more changes nothing yet; at 160 apart the scale stops at
  // 1.3, and at 10 apart it doesn't fall below 1.
  for (const auto& [x, scale] : {std::pair{481.f, 1.f}, {484.f, 1.08f}, {600.f, 1.3f}, {450.f, 1.f}}) {
    touches.moved(1, {x, 100});
    EXPECT_NEAR(map->scaleX(), scale, 0.01f) << x;
  }
}

TEST_F(MainCityTest, ATapOpensTheMenuOfABuildingAndTheNextOneClosesIt) {
  tapSpot(ent::shichang);
  EXPECT_TRUE(city->buildPad->isShow());
  tapSpot(ent::shichang);
  EXPECT_FALSE(city->buildPad->isShow());
  tapSpot(ent::shichang);
  // With a menu open, a tap on another building closes that menu and doesn't open the other's.
  tapSpot(ent::guanfu);
  EXPECT_FALSE(city->buildPad->isShow());

  auto& touches = Director::get().touches();
  const Vec2 at = city->buildingPanels.at(ent::shichang)->worldBox().middle();
  touches.began(0, at);
  // The finger goes 101 away and comes back before it lifts, which no longer counts as a tap on
  // the building.
  touches.moved(0, at + Vec2{0, 101});
  touches.moved(0, at);
  touches.ended(0, at);
  EXPECT_FALSE(city->buildPad->isShow());
}

TEST_F(MainCityTest, ALockedPlaceSaysWhenItOpens) {
  // With no stage won the place is locked, and the toast names the stage that opens it.
  KingData->BaseInfoData->maxSceneId_1 = 0;
  tapSpot(ent::tiejiangpu);
  EXPECT_EQ(toast(), "通过普通战役第2章第9关后开启");
  EXPECT_FALSE(city->buildPad->isShow());
}

TEST_F(MainCityTest, TheRankingsComeWithTheEndOfTheFirstChapter) {
  for (const int stage : {109, 110}) {
    // The new stage comes in through parse() with a signal, and the button must follow without the
    // city being opened again.
    KingData->BaseInfoData->parse({{"maxSceneId_1", stage}}, 10096);
    EXPECT_EQ(city->uiLayer->nodes().base_panel.activityPanel.rank_btn->visible(), stage == 110);
  }
}

TEST_F(MainCityTest, AnUpgradeIsStartedCountedAndFinished) {
  tapSpot(ent::shichang);
  tap(*city, "Building_operationMenu_Panel", "levelup_btn");
  const auto window = city->shown("BuildingUpgradeLayer");
  ASSERT_TRUE(window);
  EXPECT_EQ(textOf(*window, "Panel_2", "title"), "每15分钟产量") << "other windows tell the hour's";
  settle();
  tap(*window, "lvup_btn");
  const Value body = sent("LvBuilding");
  EXPECT_EQ(body["casBuiId"].num(), 2);
  EXPECT_EQ(body["casBuilderId"].num(), 4);
  // The time is in seconds. Adding total * 250 ms to now leaves a quarter of it, so the bar stands
  // at 75 percent and the label shows total / 4. The extra 50 ms keep the remaining time just
  // above that quarter.
  const int64_t total = dataCenter->takeBuildUpgradeTime(ent::shichang, 11, 4);
  reply("LvBuilding",
        Value{{"casBuild", Value{{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 10}, {"casBuilderId", 4}, {"finishTime", now + total * 250 + 50}}}});
  EXPECT_FALSE(window);

  const auto& bar = city->buildingPanels.at(ent::shichang).levelup_ing_Barbkg1;
  EXPECT_TRUE(bar->visible());
  EXPECT_NEAR(bar.LoadingBar->percent(), 75, 1);
  EXPECT_EQ(bar.time->text(), Tools->toTimeHMS(double(total / 4)).text);
  // While the upgrade runs, the same tap brings up another menu, with the choices to hurry or
  // cancel.
  tapSpot(ent::shichang);
  EXPECT_TRUE(named(*city, "Building_levelUPingMenu_PanelPanel").visible());
  // The building comes back one level higher and without a finish time, which ends the upgrade and
  // shuts the menu that belonged to it.
  push("CastleBuild", Value{{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 11}});
  EXPECT_FALSE(bar->visible());
  EXPECT_FALSE(city->buildPad->isShow());
}

TEST_F(MainCityTest, ARunningUpgradeIsCancelledOrPaidFor) {
  setMarket(now + 600000);
  // Goes from the building to the confirmed question. With `late` the upgrade ends while the
  // question is still open, so the answer comes for something that is no longer running.
  const auto answer = [&](const char* button, bool late = false) {
    tapSpot(ent::shichang);
    tap(*city, "Building_levelUPingMenu_PanelPanel", button);
    settle();
    if (late) setMarket();
    tap(scene(), "YESbtn");
  };
  answer("fast_money_btn");
  EXPECT_EQ(sent("FastBuilding")["casBuiId"].num(), 2);
  // The menu stays until the server has agreed.
  EXPECT_TRUE(city->buildPad->isShow());
  reply("FastBuilding");
  EXPECT_FALSE(city->buildPad->isShow());

  // Ties builder 4 to the market, so that the cancelling has a working builder to set free.
  KingData->BaseInfoData->casBList.get(4)->buiId = 2;
  answer("cancel_btn");
  EXPECT_EQ(sent("CancelBuilding")["casBuiId"].num(), 2);
  reply("CancelBuilding", Value{{"casBuilderId", 4}});
  EXPECT_FALSE(KingData->BaseInfoData->casBList.get(4)->working());

  // The menu must be shut before the next round, or tapping the building would close it and not
  // open it.
  city->buildPad->hide();
  settle();
  answer("cancel_btn", true);
  EXPECT_FALSE(hasSent("CancelBuilding")) << "it has risen by itself";
}

TEST_F(MainCityTest, AShortageTellsWhereToGetWhatIsShort) {
  const struct {
    int64_t entId;
    const char* title;
  } cases[] = {{ent::shichang, "木材"}, {ent::famuchang, "铜币"}};
  for (auto [entId, title] : cases) {
    KingData->BuildingsData->parse(Value{{"buiList", Value::list({Value{{"casBuiId", 2}, {"buiEntId", entId}, {"level", 10}}})}});
    for (const bool rich : {true, false}) {
      // The refusal is the same in both rounds. A rich player is short of nothing by the client's
      // own figures, so no dialog opens for him.
      KingData->BaseInfoData->moneyNum = KingData->BaseInfoData->bronzeNum = rich ? 900000000 : 0;
      const auto window = city->show("BuildingUpgradeLayer", entId);
      settle();
      tap(*window, "lvup_btn");
      refuse("LvBuilding", 65536);
      const auto dialog = opened<CItemFromDialog>(scene());
      EXPECT_EQ(bool(dialog), !rich) << title;
      if (dialog) {
        EXPECT_EQ(dynamic_cast<Text&>(named(*dialog, "title")).text(), title);
        dialog->remove();
      }
      window->remove();
      tick();
    }
  }
}

TEST_F(MainCityTest, WhoHasNoSpeedUpCardLearnsWhereToGetOne) {
  setMarket(now + 600000);
  tapSpot(ent::shichang);
  tap(*city, "Building_levelUPingMenu_PanelPanel", "fast_item_btn");
  constexpr int kOfficeCard = 30010067, kCard = 30010029;
  // The player owns a card, but one for the government office, which the market can't use. So he
  // is sent to the sources as if he had none.
  reply("GetTreasuryList", Value{{"treasuryList", Value::list({Value{{"id", 1}, {"entId", kOfficeCard}, {"itemCount", 3}}})}});
  EXPECT_TRUE(opened<CItemFromDialog>(scene()));
  data::CTreasure card;
  card.parse(Value{{"id", 1}, {"entId", kOfficeCard}, {"itemCount", 3}});
  EXPECT_TRUE(CMainCityBuildPad::isRightCard(card, ent::guanfu));
  card.parse(Value{{"id", 1}, {"entId", kCard}, {"itemCount", 3}});
  EXPECT_TRUE(CMainCityBuildPad::isRightCard(card, ent::shichang));
}

TEST_F(MainCityTest, TheWallRisesOnceTheCityHasGrownEnough) {
  tapSpot(ent::chengchi);
  ASSERT_TRUE(city->shown("CityWall"));
  city->close("CityWall");
  EXPECT_FALSE(hasSent("UpgradeCastle"));
  // The constructor gave 3 of the 9 needed, which opened the wall's window. At 9 the tap sends the
  // request straight away and no window comes.
  KingData->BaseInfoData->rangeValue = 9;
  tapSpot(ent::chengchi);
  EXPECT_TRUE(hasSent("UpgradeCastle"));
  EXPECT_FALSE(city->shown("CityWall"));
}

TEST_F(MainCityTest, TheServerTellsOfCardsNoticesAndWars) {
  reply("GetMoonCardData", Value{{"cardList", Value::list({Value{{"type", 2}}})}});
  EXPECT_TRUE(dataCenter->isMonthCardValid(2).valid);
  EXPECT_FALSE(dataCenter->isMonthCardValid(1).valid);
  reply("GetGuildTips", Value{{"guildTips", "今晚攻城"}});
  EXPECT_TRUE(opened<CGuildTips>(scene()));
  reply("GetUserWarState", Value{{"warState", 3}, {"cityId", 1}});
  EXPECT_TRUE(opened<CConfirmDialog>(scene()));
  KingData->BaseInfoData->vipLv = 5;
  // The event carries no level, and a missing value must not reset the one already known.
  push("VipEvent", {{"totalCash", 10}});
  EXPECT_EQ(KingData->BaseInfoData->vipLv, 5) << "it hasn't changed";
}

TEST_F(MainCityTest, AChatLineShowsAndItsSenderIsRemembered) {
  // Nothing calls it by name; it does its work by being alive while the lines below are inserted.
  const ChatIntake intake;
  auto& cache = dataCenter->cache();
  for (const char* name : {"刘玄德", "曹孟德", "刘玄德"})
    cache.insert("ChatHistory", Value{{"channelType", "private"}, {"fromUserId", 7}, {"fromUserName", name}, {"context", "[@桃园]见"}});
  cache.insert("ChatHistory", Value{{"channelType", "world"}, {"fromUserId", 8}, {"fromUserName", "孙仲谋"}, {"context", "[@江东]"}});
  // A sender who writes again moves to the end and isn't listed twice. The world channel adds
  // nobody.
  EXPECT_EQ(cache.select("ChatRecently"), Value::list({"曹孟德", "刘玄德"}));
  EXPECT_EQ(cache.select("ChatRecently", "刘玄德")["userId"].num(), 7);
  tick();
  const auto line = city->find("chatinfo");
  EXPECT_TRUE(line->shown());
  EXPECT_EQ(dynamic_cast<ColorText&>(*line).str(), "[世界][孙仲谋]:[@江东]");
  cache.insert(
      "ChatHistory", Value{{"channelType", "world"}, {"fromUserId", 8}, {"fromUserName", "孙仲谋"}, {"context", ""}, {"voice", Value{{"seconds", 3}}}});
  // A voice message has no text, so a fixed word takes its place.
  EXPECT_EQ(dynamic_cast<ColorText&>(*line).str(), "[世界][孙仲谋]:[语音]");
}

TEST_F(MainCityTest, AnUpgradeShowsOnlyTheConditionsThatItHas) {
  // The same window is opened for two buildings of level 1; the first has no use for condition 1,
  // so that panel must be hidden and not left empty.
  for (auto [entId, condition] : {std::pair{ent::guanfu, false}, {ent::shichang, true}}) {
    KingData->BuildingsData->parse(Value{{"buiList", Value::list({Value{{"casBuiId", 1}, {"buiEntId", entId}, {"level", 1}}})}});
    const auto window = city->show("BuildingUpgradeLayer", int64_t(entId));
    EXPECT_EQ(named(*window, "condition1_Panel").visible(), condition) << entId;
    EXPECT_TRUE(named(*window, "condition2_Panel").visible());
    city->close("BuildingUpgradeLayer");
  }
}

TEST_F(MainCityTest, TheCityGoesOnToTheScreenThatAnotherOneChose) {
  KingData->BuildingsData->parse(Value{{"buiList", Value::list({Value{{"casBuiId", 6}, {"buiEntId", ent::jiaochang}, {"level", 3}}})}});
  Logic->needExitTower = true;
  // Coming from the tower, the city first sends Exit, then opens the drill ground's window and
  // clears the choice, so that the same event can't open it again.
  Logic->setAutoSwith(AutoSwithType::TOWER_2_DRILL);
  eventManager->sendEvent("REFRESH_AUTO_SWITCH");
  EXPECT_TRUE(hasSent("Exit"));
  EXPECT_EQ(Logic->autoSwithType, AutoSwithType::NONE);
  const auto window = city->shown("BuildingUpgradeLayer");
  ASSERT_TRUE(window);
  Logic->setAutoSwith(AutoSwithType::BATTLE_2_DRILL);
  eventManager->sendEvent("REFRESH_AUTO_SWITCH");
  ASSERT_TRUE(city->shown("BuildingUpgradeLayer"));
  // The window already open is for the same building, yet a new one takes its place.
  EXPECT_NE(city->shown("BuildingUpgradeLayer"), window) << "it shows what was chosen last";
  city->close("BuildingUpgradeLayer");
  eventManager->sendEvent("REFRESH_AUTO_SWITCH");
  EXPECT_FALSE(city->shown("BuildingUpgradeLayer"));
}

TEST_F(MainCityTest, ABuildingThatIsntThereOpensNoWindow) {
  // This building isn't in the player's list, so there is nothing to show an upgrade for.
  EXPECT_FALSE(city->show("BuildingUpgradeLayer", ent::heishi));
  EXPECT_FALSE(makeCityScreen({"nobody has built it yet"}));
  EXPECT_EQ(toast(), "暂未开放,敬请期待");
}

TEST_F(MainCityTest, ABubbleShowsWhatWaitsAndCollectsIt) {
  const auto bubble = city->nodes().bkgPanel.mainMap.market_Panel.bubble_Panel;
  // The limit is 1000 throughout, so 1000 shows the full button and 500 the common one.
  const auto store = [&](int64_t money) { push("ResourceEvent", Value{{"casMoney", money}, {"moneyLimit", 1000}}); };
  EXPECT_FALSE(bubble->visible());
  store(1000);
  EXPECT_TRUE(bubble.full_btn->visible());
  store(500);
  EXPECT_FALSE(bubble.full_btn->visible());
  tap(*bubble.comm_btn);
  EXPECT_TRUE(hasSent("GainMoney"));
  // The reply brings the purse to 99999 + 500 and the store to 0, and the empty store hides the
  // bubble.
  reply("GainMoney", Value{{"res", Value{{"moneyNum", 100499}, {"casMoney", 0}}}});
  EXPECT_FALSE(bubble->visible());
}

TEST_F(MainCityTest, RedPointsAndAlarmsCallThePlayer) {
  auto& hud = city->uiLayer->nodes().base_panel;
  reply("GetRedDotList", Value{{"flags", Value::list({2, 5})}});
  EXPECT_TRUE(city->nodes().bkgPanel.mainMap.pub_Panel.freeCard_btn->visible());
  const auto& world = hud.rightbottomPanel.rightbottomPanel.gvgbtn.red_point;
  EXPECT_TRUE(world->visible());
  city->checkRedPoint();
  // The same flag comes a second time, but the point has been shown already and goes out.
  reply("GetRedDotList", Value{{"flags", Value::list({5})}});
  EXPECT_FALSE(world->visible()) << "it lights once";
  // Clearing the flag makes the invitation count as unseen, so the point lights though the
  // server's list is empty.
  Logic->resetNotifyEventFlag("NewWarInvote");
  city->checkRedPoint();
  reply("GetRedDotList", Value{{"flags", Value::list()}});
  EXPECT_TRUE(world->visible()) << "an invitation to a war waits";

  const auto notify = [&](const char* type) { push("NotifyEvent", Value{{"notifyType", type}}); };
  auto& alarms = hud.rightbottomPanel;
  notify("RealWarOpen");
  EXPECT_TRUE(alarms.WWOnAir_btn->visible() && alarms.WWOnAir_btn->child("alarm"));
  notify("RealWarClose");
  EXPECT_FALSE(alarms.WWOnAir_btn->visible());
  push("AtkCountryArmyAlarm", Value{{"goldMineId", 7}});
  EXPECT_TRUE(alarms.GoldWarning_btn->visible());
  EXPECT_EQ(city->uiLayer->alarms->takeGoldWarning().at(1).num(), 7);
  // Taking the warning uses it up: the first call gives mine 7, the next one "main".
  EXPECT_EQ(city->uiLayer->alarms->takeGoldWarning().at(1).text(), "main");
}

TEST_F(MainCityTest, TheSignInComesAlsoWhereNothingIsSaidOfTheLoginGift) {
  Logic->signStatus = 1;
  // The sign-in waits for word of the login gift. None comes in this test, and the wait ends by
  // itself at some point in the ticks that follow.
  tick(60);
  EXPECT_FALSE(city->shown("signView")) << "the gift would lie on top";
  tick(26 * 20);
  EXPECT_TRUE(city->shown("signView"));
}

TEST_F(MainCityTest, AKingWhoRisesPastLevel25HasTheFullMenu) {
  auto& bar = *city->uiLayer->topBar;
  auto& info = bar.nodes().bkgPanel.infoPanel;
  KingData->BaseInfoData->usrLv = 24;
  // The level was set directly, without a signal, so the bar has to be told.
  bar.updateTopBar();
  ASSERT_TRUE(bar.top_rightPanel == info.Panel_5);
  push("NewMailEvent");
  // Going from 24 to 26 skips 25, so the change of menu can't depend on meeting that level
  // exactly. The mail's red point, which came under the small menu, must move over to the full
  // one.
  KingData->BaseInfoData->parse({{"usrLv", 26}}, 10096);  // two levels at once
  EXPECT_TRUE(bar.top_rightPanel == info.Panel);
  EXPECT_TRUE(bar.top_rightPanel.Panel_open.mail_btn.red_point->visible());
}

TEST_F(MainCityTest, TheHeaderBarCountsToNewValues) {
  auto& top = city->uiLayer->topBar->nodes().bkgPanel.infoPanel.topPanel;
  EXPECT_EQ(top.coinPanel.info->text(), "99999");
  EXPECT_EQ(top.money_btn.info->text(), "10万");
  EXPECT_EQ(top.VIT_btn.info->text(), "5/9");
  push("ResourceEvent", Value{{"moneyNum", 200000}});
  tick(10);
  // A shortened text such as 15万 would be read as 15 and fail the range, so the running figure
  // must be in full digits.
  const int64_t between = std::stoll(top.coinPanel.info->text());
  EXPECT_TRUE(between > 99999 && between < 200000) << between;
  tick(40);
  EXPECT_EQ(top.coinPanel.info->text(), "20万");
}

TEST_F(MainCityTest, TheDisplayComesBackFromAWayThroughHeaderBars) {
  struct Full : Screen<HideMainUIPopWnd, config::ui::common::bombTips> {};
  // Both names get plain windows for this test; the makers found in this list are registered again
  // at the end.
  const std::vector<CityScreen> before = cityScreens();
  for (const char* name : {"Bag", "HeroInfo"}) addScreen(name, plain<Full>);
  // Looks up the front child anew on each call, since the window there changes along the way.
  const auto bar = [&] { return scene().child("childCanvas")->children().front().get(); };
  city->uiLayer->topBar->addToTopBar("bag_btn");
  EXPECT_EQ(city->uiLayer->place(), Hud::Leaving);
  tick(40);
  const Ref<Node> bag = bar();
  const auto purchase = CFastBuyLayer::create(30010081);
  settle();
  tap(*purchase, "numbkg");
  settle();
  // Confirms the keypad over the purchase, so that layers without a claim on the display open and
  // close in between.
  tap(scene(), "btn_sure");
  purchase->remove();
  // The second window is opened from the first one's own header bar. It replaces the first, and
  // the display must not come back in the gap.
  dynamic_cast<CTopBar&>(*bar()->child("topBar")).addToTopBar("hero_btn");
  settle();
  EXPECT_FALSE(bag);
  EXPECT_EQ(city->uiLayer->place(), Hud::Away);

  Director::get().push(make<Scene>());
  tick();
  // The last window goes while another scene covers the city, so the display stays away until that
  // scene is popped.
  Director::get().scenes()[0]->child("childCanvas")->children().front()->remove();
  EXPECT_EQ(city->uiLayer->place(), Hud::Away);
  Director::get().pop();
  tick(2);
  EXPECT_EQ(city->uiLayer->place(), Hud::There);
  for (const char* name : {"Bag", "HeroInfo"}) addScreen(name, std::find_if(before.begin(), before.end(), [&](auto& row) { return row.name == name; })->make);
}

TEST_F(MainCityTest, TheDisplayTellsWhenItIsAwayUnlessCalledBack) {
  int away = 0;
  eventManager->listen("HideTopEnd", Listener([&] { away++; }));
  eventManager->sendEvent("HideTop");
  tick(5);
  // Called back after 5 ticks, in the middle of the slide. HideTopEnd must not follow, or a
  // waiting window would appear over a display that is there.
  eventManager->sendEvent("ShowTop");
  tick(40);
  EXPECT_EQ(away, 0);
  eventManager->sendEvent("HideTop");
  tick(40);
  EXPECT_EQ(away, 1);
}
namespace {
struct Window : Screen<PopWnd, config::ui::common::bombTips> {};
}  // namespace

TEST_F(MainCityTest, JumpsLeadFromAWindowToWhereItsTaskIsDone) {
  addScreen("HeroInfo", plain<Window>);
  const auto from = city->add(::make<Window>());
  KingData->heroSets->parse(Value{{"heroList", Value::list({Value{{"heroId", 7}, {"sysHeroId", 80001001}}})}}, 10070);
  EXPECT_FALSE(goThere(1006, from.get())) << "an unknown id";
  KingData->BaseInfoData->maxSceneId_1 = 0;
  // The stage is locked, so the jump fails with a toast and leaves the window it came from open.
  EXPECT_FALSE(goThere(1004, from.get()));
  EXPECT_NE(toast(), "");
  ASSERT_TRUE(from);
  KingData->BaseInfoData->maxSceneId_1 = 401;
  // A jump that succeeds closes the window it came from. The hero and the tab travel through
  // Logic, where the opened screen can pick them up.
  EXPECT_TRUE(goThere(1004, from.get()));
  tick();
  EXPECT_FALSE(from);
  EXPECT_TRUE(city->shown("HeroInfo"));
  EXPECT_EQ(Logic->getHeroInfoParameterHeroID(), 7);
  EXPECT_EQ(Logic->getHeroInfoParameterTagType(), "up");
  addScreen("HeroInfo", {});
}

TEST_F(MainCityTest, TheSecondOfTwoQuickTapsLeavesOpenWhatTheFirstOpened) {
  const Vec2 head = city->uiLayer->nodes().base_panel.kingHead.head_btn->worldBox().middle();
  const auto tapThere = [&](int before) {
    tick(before);
    Director::get().touches().began(0, head);
    Director::get().touches().ended(0, head);
  };
  tapThere(0);
  // The second tap lands six ticks later on the same spot, now under the new window, and must not
  // close it. After 20 ticks the same tap does.
  tapThere(6);
  EXPECT_TRUE(city->shown("KingLayer"));
  tapThere(20);
  EXPECT_FALSE(city->shown("KingLayer"));
}

TEST_F(MainCityTest, TheWheelZoomsTheMapAndNothingUnderAWindow) {
  auto& touches = Director::get().touches();
  touches.wheel({480, 100}, 2);
  const float zoomed = map->scaleX();
  EXPECT_GT(zoomed, 1.1f);
  city->add(::make<Window>(), Level::Window);
  settle();
  // The wheel turns over the window, and the map behind it must keep its scale.
  touches.wheel({480, 320}, -2);
  EXPECT_EQ(map->scaleX(), zoomed);
}
}  // namespace qel::ui
