/*
 * Plays the city's windows from login on, by tapping real buttons and then checking both the
 * screen and the game's data. The fixture logs a player in before each test, and show opens a
 * window by its screen name and waits until it stands. What depends on the server is awaited with
 * until, which runs frames until a condition holds, because answers come some frames after the
 * tap. Several tests restart the server, the client or the scene, so they ask for the city again
 * instead of keeping a pointer to it.
 */
#include "engine/Files.h"
#include "engine/widgets/CheckBox.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/Builders/CAutoWork.h"
#include "game/Ui/MainCity/Builders/CBuilder.h"
#include "game/Ui/MainCity/Builders/CHireBuilder.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/King/CKingLayer.h"
#include "game/Ui/MainCity/King/CSetLayer.h"
#include "game/Ui/MainCity/King/ChangeCountryLayer.h"
#include "game/Ui/MainCity/King/DescLayer.h"
#include "game/Ui/MainCity/Missions/MissionLayer.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/CMainSceneShopLayer.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/config/EntityName.h"
#include "road/Road.h"
#include "standin/Profile.h"

namespace qel::ui {
/// The city's windows with the stand-in server at the other end.
struct CityRoadTest : Road {
  // GoogleTest allows no ASSERT in a constructor, so a failed login is reported with EXPECT and
  // the test body still runs.
  CityRoadTest() {
    comeToServerChoice();
    EXPECT_TRUE(playerGetsThrough());
    wait();
  }
  void wait(int frames = 60) {
    while (frames-- > 0) frame();
  }
  // The 60 frames after the window appears let it settle, so that a tap finds its buttons where
  // they will stay.
  template <class T> void show(const char* screen, const Value& args = {}) {
    shown<CMainCityLayer>()->show(screen, args);
    ASSERT_TRUE(reach<T>());
    wait();
  }
};

TEST_F(CityRoadTest, TheWayOnAndEachPadCanBeReachedAsTheCityOpens) {
  auto& city = *shown<CMainCityLayer>();
  // Tests the middle of the node: one of 100 by 40 is probed at 50, 20 in its own coordinates,
  // turned into world coordinates. It fails if another node would take the touch there.
  const auto reached = [](Node& node) { return Touches::reaches(node.worldFromNode({node.size().w / 2, node.size().h / 2}), node); };
  EXPECT_TRUE(reached(*city.buildingPanels.at(CMainCityLayer::kCampaign)->child("irrBtn")));
  auto& map = city.nodes().bkgPanel.mainMap;
  // The building pad uses one of these four panels depending on the building, so the test looks
  // for the one that is visible instead of expecting a certain one.
  const std::array<Ref<Node>, 4> menus{
      map.Building_operationMenu_Panel, map.Building_operationMenu_Panel_0, map.Building_levelUPingMenu_PanelPanel, map.Building_levelUPingMenu_PanelPanel_0};
  for (const int64_t building : city.buildPad->supportEntIds) {
    city.enter();  // back to the view in which it opens
    city.buildPad->show(building);
    wait();
    const auto menu = std::find_if(menus.begin(), menus.end(), [](auto& one) { return one->visible(); });
    ASSERT_NE(menu, menus.end()) << building;
    for (auto& button : (*menu)->children())
      if (button->visible()) EXPECT_TRUE(reached(*button)) << building << " " << button->name();
    // Hidden before the next turn, or find_if could stop at the menu of the last building.
    city.buildPad->hide();
  }
}

TEST_F(CityRoadTest, WhatCoversTheCityKeepsTouchesFromIt) {
  // The screen is probed in a grid of finger-sized steps, starting half a step in. At 960 by 640
  // that makes 24 columns and 16 rows, so 384 points.
  constexpr float kFinger = 40;
  const Size size = Director::get().visibleSize();
  for (const char* screen : {"Arena", "InstanceZones", "GovPost", "Formation"}) {
    shown<CMainCityLayer>()->show(screen);
    wait();
    // The city is taken anew on each turn, as replaceScene at the end of the loop puts another one
    // in its place.
    auto& city = *shown<CMainCityLayer>();
    int through = 0;
    for (float x = kFinger / 2; x < size.w; x += kFinger)
      for (float y = kFinger / 2; y < size.h; y += kFinger)
        through += Touches::reaches({x, y}, *city.nodes().bkgPanel) || Touches::reaches({x, y}, *city.uiLayer->nodes().base_panel);
    // Each point adds at most one, whether the map or the bar takes it, so a failure tells how
    // many points let the touch through.
    EXPECT_EQ(through, 0) << screen;
    SceneManager->replaceScene(SceneId::Main_City);
    wait();
  }
}

TEST_F(CityRoadTest, WhatIsOpenAndWhatComesBackFollowTheWindow) {
  // Opens the heroes from the top bar and writes the boxes of the king's head, the info panel and
  // the hero window into one string. Numbers are rounded to whole units, so tiny float differences
  // do not count.
  const auto places = [this] {
    auto& city = *shown<CMainCityLayer>()->uiLayer;
    city.topBar->addToTopBar("hero_btn");
    EXPECT_TRUE(reach<CHeroInfo>());
    wait();
    std::string all;
    for (const Node* node : std::initializer_list<Node*>{&*city.nodes().base_panel.kingHead, &*city.topBar->nodes().bkgPanel.infoPanel, shown<CHeroInfo>()})
      for (const Rect box = node->worldBox(); const float number : {box.x, box.y, box.w, box.h}) all += std::to_string(std::lround(number)) + " ";
    return all;
  };
  const auto before = places();
  show<CMainSceneShopLayer>("MainSceneShopLayer");
  // The window changes its shape while the shop covers the city. What comes back afterwards must
  // have followed although it was not in front at that moment.
  Director::get().setWindow(640, 640);
  wait();
  shown<CMainSceneShopLayer>()->remove();
  wait();
  const auto followed = places();
  // A city built in the new shape serves as the measure for the one that had to adapt.
  SceneManager->replaceScene(SceneId::Main_City);
  wait();
  EXPECT_EQ(followed, places()) << "as in a city that is entered in that shape";
  // Guards the comparison above, which would also hold if nothing had moved at all.
  EXPECT_NE(followed, before);
  // The Director is shared by the tests, so the shape goes back to 960 by 640 for those that
  // follow.
  Director::get().setWindow(960, 640);
}

TEST_F(CityRoadTest, TheBuildersKeepTheirOrders) {
  show<CBuilder>("Builder");
  ASSERT_TRUE(walk::tap<CBuilder>("auto_btn"));
  wait();
  ASSERT_TRUE(walk::tap<CAutoWork>("ALLselect_CheckBox"));
  ASSERT_TRUE(walk::tap<CAutoWork>("start_btn"));
  ASSERT_TRUE(until([] { return !isShown<CAutoWork>(); }));
  // The window is opened a second time, because only a new one shows whether the choice was kept
  // and not just drawn.
  ASSERT_TRUE(walk::tap<CBuilder>("auto_btn"));
  wait();
  EXPECT_TRUE(dynamic_cast<CheckBox&>(named(shown<CAutoWork>(), "ALLselect_CheckBox")).on());
  shown<CAutoWork>()->remove();
  EXPECT_TRUE(until([] { return dataCenter->takeBuilderInfo(2)->working(); })) << "he has begun by himself";

  // The restart cuts the link and throws the player out of the city. The orders must then come
  // back with the next login and not from what the client still remembers.
  game.restart(0);
  ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); }));
  ASSERT_TRUE(playerGetsThrough());
  EXPECT_TRUE(until([] { return KingData->BaseInfoData->autoEvent->casBuiList.size() > 0; })) << "told at each login";
}

TEST_F(CityRoadTest, FragmentsBecomeAHeroAndACardANewName) {
  constexpr int kPanFeng = 80001002;
  show<CBag>("Bag");
  ASSERT_TRUE(walk::tap<CBag>("btn_pieces"));
  ASSERT_TRUE(walk::tap<CBag>("btn1"));
  EXPECT_TRUE(until([] { return bool(KingData->heroSets->getHeroDataBySysHeroId(kPanFeng)); })) << toast();
  shown<CBag>()->remove();

  // A reference, so the wait at the end reads the live name on every frame and sees it change.
  const auto& name = KingData->BaseInfoData->userName;
  const std::string before = name;
  // The rename window is put straight onto the running scene, without going through the card in
  // the bag.
  Director::get().running()->add(make<ChangeUserName>());
  wait();
  dynamic_cast<Input&>(named(shown<ChangeUserName>(), "TextField_1")).setText("常山赵子龙");
  ASSERT_TRUE(walk::tap<ChangeUserName>("confirm_btn"));
  EXPECT_TRUE(until([&] { return name.text() == "常山赵子龙"; })) << toast();
}

TEST_F(CityRoadTest, WhatIsWornLeadsToItsTabOfTheHeroes) {
  // Four passes: the bag opened from the header bar or by its screen name, each with the equipment
  // tab and the diamond tab.
  for (const bool byHeaderBar : {false, true})
    for (const auto& [tab, opens] : {std::pair{"btn_equip", "equip"}, {"btn_diamon", "diamond"}}) {
      if (byHeaderBar) shown<CMainCityLayer>()->uiLayer->topBar->addToTopBar("bag_btn");
      else shown<CMainCityLayer>()->show("Bag");
      ASSERT_TRUE(reach<CBag>());
      wait();
      ASSERT_TRUE(walk::tap<CBag>(tab));
      ASSERT_TRUE(walk::tap<CBag>("btn1"));
      ASSERT_TRUE(reach<CHeroInfo>()) << toast();
      // The bag has to close as the heroes open, so that removing the heroes leads straight back
      // to the city, as the last check of the loop confirms.
      EXPECT_FALSE(isShown<CBag>());
      EXPECT_EQ(shown<CHeroInfo>()->tagType(), opens);
      shown<CHeroInfo>()->remove();
      wait();
      EXPECT_EQ(shown<CMainCityLayer>()->uiLayer->place(), Hud::There);
    }
  show<CHeroInfo>("HeroInfo");
  EXPECT_EQ(shown<CHeroInfo>()->tagType(), "attribute") << "opened by itself it begins anew";
}

TEST_F(CityRoadTest, AMissingCardOrTokenIsBoughtOnTheSpot) {
  auto& me = game.players().front();
  // Pays out as many as the player holds, so both items stand at zero and the windows have to
  // offer them for sale.
  for (const auto card : {ent::gaimingka, ent::zhuanguoling}) me.pay(card, me.count(card));
  me.of<Profile>().flag = 1;
  me.tell();
  show<CKingLayer>("KingLayer", Value::list({false, ""}));
  // Takes the offer and waits until exactly one of the item is in the bag. The offer must have
  // closed by itself by then, or it would cover the next tap.
  const auto buy = [&](int64_t card) {
    ASSERT_TRUE(reach<CFastBuyLayer>("buy_use_btn"));
    EXPECT_TRUE(until([&] { return KingData->BagData->getItemNumByEntId(card) == 1; })) << toast();
    wait();
    EXPECT_FALSE(isShown<CFastBuyLayer>());
  };
  ASSERT_TRUE(walk::tap<CKingLayer>("change_btn"));
  buy(ent::gaimingka);
  // The same button now finds the card and opens the rename window. It is cancelled, as only the
  // way there matters.
  ASSERT_TRUE(walk::tap<CKingLayer>("change_btn"));
  ASSERT_TRUE(reach<ChangeUserName>("cancle_btn"));

  ASSERT_TRUE(walk::tap<CKingLayer>("changeCountry_btn"));
  ASSERT_TRUE(reach<ChangeCountryLayer>("country_Btn2"));
  ASSERT_TRUE(walk::tap<ChangeCountryLayer>("Button"));
  buy(ent::zhuanguoling);
  const int64_t before = KingData->BaseInfoData->countryId;
  // The first tap on this button led to the purchase, the second one leads to the question. Once
  // confirmed, the token just bought is spent, so its count falls from 1 back to 0.
  ASSERT_TRUE(walk::tap<ChangeCountryLayer>("Button"));
  ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
  EXPECT_TRUE(until([&] { return KingData->BaseInfoData->countryId != before; })) << toast();
  EXPECT_EQ(KingData->BagData->getItemNumByEntId(ent::zhuanguoling), 0);
}

TEST_F(CityRoadTest, BuildersLeaveInPlayWhenTheirTimeIsUp) {
  show<CBuilder>("Builder");
  ASSERT_TRUE(walk::tap<CBuilder>("empty_btn"));
  ASSERT_TRUE(reach<CHireBuilder>("hire_btn"));
  ASSERT_TRUE(until([] { return !isShown<CHireBuilder>(); })) << toast();
  wait();
  ASSERT_TRUE(walk::tap<CBuilder>("try_btn"));
  // Looks the panel up anew on each call, so the waits below also hold if the window rebuilds its
  // rows.
  const auto node = [](const char* place, const char* name) { return named(shown<CBuilder>(), place).child(name); };
  ASSERT_TRUE(until([&] { return node("Panel_worker4", "free_btn")->visible(); }));
  EXPECT_TRUE(node("Panel_worker3", "free_btn")->visible());
  // One day in milliseconds: 24 * 3600 * 1000. Both places were free for work before and must
  // change while the window is open, without a new login.
  now += 86400000;
  EXPECT_TRUE(until([&] { return node("Panel_worker3", "empty_btn")->visible(); }));
  EXPECT_TRUE(until([&] { return node("Panel_worker4", "get_btn")->visible(); }));
  EXPECT_TRUE(until([] { return dataCenter->takeBuilderInfo(4)->status == 4; })) << "the server says so too";
  shown<CBuilder>()->remove();
  // With the two builders gone, the upgrade window must pick one who is still there, or the order
  // would not be accepted and the window would stay open.
  show<CBuildingUpgradeLayer>("BuildingUpgradeLayer", ent::shichang);
  ASSERT_TRUE(walk::tap<CBuildingUpgradeLayer>("lvup_btn"));
  EXPECT_TRUE(until([] { return !isShown<CBuildingUpgradeLayer>(); })) << "begins with whom the window has chosen: " << toast();
}

TEST_F(CityRoadTest, MissionsAreClaimedOnThePanelAndLeadToTheirScreens) {
  const auto finished = [] {
    const auto missions = missionsInOrder();
    return std::count_if(missions.begin(), missions.end(), [](auto& mission) { return mission.finished(); });
  };
  // At least two finished missions are needed, so that another one is still waiting when the first
  // is claimed.
  ASSERT_TRUE(until([&] { return finished() > 1; }));
  const auto before = finished();
  const std::string name = missionsInOrder().front().row.text("missionName");
  auto& panel = shown<CMainCityLayer>()->uiLayer->nodes().base_panel.taskPanel;
  EXPECT_EQ(panel.openPanel.task_title->text(), name);
  // Comparing with the button itself proves that nothing lies over the panel and takes the touch
  // instead.
  ASSERT_EQ(Director::get().touches().tap(*panel.openPanel.btn), &*panel.openPanel.btn);
  EXPECT_TRUE(until([&] { return finished() < before; })) << toast();
  wait();
  EXPECT_NE(panel.openPanel.task_title->text(), name);

  // A set, because many missions may share one target and each needs to be tried only once.
  // Missions with jumpID 0 are left out.
  std::set<int64_t> ids;
  for (const auto row : Tools->requireConfig("config/Data/main/Mission")) ids.insert(row.num("jumpID"));
  ids.erase(0);
  constexpr int kWorld = 11001;
  // The map can be entered only if a maker for its scene is registered, so its jump is dropped
  // where there is none.
  if (!CSceneManager::makers.count(SceneId::World_Map)) ids.erase(kWorld);
  for (const auto id : ids) {
    show<MissionLayer>("Mission");
    EXPECT_TRUE(goThere(id, shown<MissionLayer>())) << id << ": " << toast();
    if (id == kWorld) ASSERT_TRUE(until([] { return SceneManager->getCurRunningSceneId() == SceneId::World_Map; }));
    wait(100);
    EXPECT_FALSE(isShown<MissionLayer>()) << id;
    // A jump ends in one of two ways: a screen inside the city, found as the last child layer with
    // a screen name and then removed, or another scene, which is popped.
    if (auto* city = shown<CMainCityLayer>()) {
      Layer* open = nullptr;
      for (auto* child : city->childList())
        if (auto* layer = dynamic_cast<Layer*>(child); layer && !layer->screen.empty()) open = layer;
      ASSERT_TRUE(open) << id;
      open->remove();
      wait();
      EXPECT_EQ(city->uiLayer->place(), Hud::There) << id;
    } else {
      SceneManager->popSceneWithLoading();
      ASSERT_TRUE(reach<CMainCityLayer>()) << id;
    }
  }
}

TEST_F(CityRoadTest, SettingsAndWordsAreThereAfterANewStart) {
  show<CKingLayer>("KingLayer", Value::list({false, ""}));
  ASSERT_TRUE(walk::tap<CKingLayer>("personalSlogan_btn"));
  ASSERT_TRUE(reach<DescLayer>());
  dynamic_cast<Input&>(named(shown<DescLayer>(), "TextField_1")).setText("一身是胆");
  ASSERT_TRUE(walk::tap<DescLayer>("save_btn"));
  ASSERT_TRUE(until([] { return !isShown<DescLayer>(); })) << toast();
  ASSERT_TRUE(walk::tap<CKingLayer>("set_btn"));
  ASSERT_TRUE(reach<CSetLayer>());
  // Asks the layer now shown each time, so it also works for the settings opened after the new
  // start.
  const auto box = [](const char* panel) { return Ref<Node>(named(shown<CSetLayer>(), panel).child("CheckBox_1")).as<CheckBox>(); };
  // Two switches are turned off and soundPanel is left alone, so that the check below can tell a
  // kept setting from one where everything went off.
  for (const char* panel : {"musicPanel", "SYSmessagePanel"}) {
    EXPECT_TRUE(box(panel)->on());
    Director::get().touches().tap(*box(panel));
  }

  wait(2);
  // Storage is read again from its file, so only what really was written survives, as after
  // closing the game. The two frames before it leave time for the writing.
  storage() = Storage(Files::writableDir() + "storage.json");
  start();
  ASSERT_TRUE(playerGetsThrough());
  wait();
  show<CSetLayer>("SetLayer");
  for (const auto& [panel, on] : {std::pair{"musicPanel", false}, {"soundPanel", true}, {"SYSmessagePanel", false}}) {
    EXPECT_EQ(box(panel)->on(), on) << panel;
    // Tapped once more, so both switches are on again and later tests find the stored settings as
    // they were.
    if (!on) Director::get().touches().tap(*box(panel));
  }
  shown<CSetLayer>()->remove();
  show<CKingLayer>("KingLayer", Value::list({false, ""}));
  EXPECT_EQ(KingData->CommonUserData->sign.text(), "一身是胆");
}

TEST_F(CityRoadTest, ALostLinkWithAWindowOpenLeadsBackToAWorkingCity) {
  for (const char* screen : {"Bag", "Builder", "KingLayer", "Mission", "OfficialBuilding", "Market"}) {
    // Market needs the building it belongs to as its argument; the other screens open without one.
    shown<CMainCityLayer>()->show(screen, std::string_view("Market") == screen ? Value(ent::shichang) : Value());
    wait();
    game.restart(0);
    ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); })) << screen;
    ASSERT_TRUE(playerGetsThrough()) << screen << ": " << toast();
    wait();
    // The new city must start without the window that was open when the link broke, and with its
    // bars in place.
    EXPECT_FALSE(shown<CMainCityLayer>()->shown(screen));
    EXPECT_EQ(shown<CMainCityLayer>()->uiLayer->place(), Hud::There) << screen;
  }
}

TEST_F(CityRoadTest, NoonBringsStaminaAndMidnightANewDay) {
  constexpr int64_t kHour = 3600000, kZone = 8 * kHour, kDay = 24 * kHour;
  const auto comeTo = [&](int64_t hour) {
    // Goes back to the last midnight eight hours east of UTC, then forward to one minute before
    // the given hour. So 12 gives 11:59, and 24 gives 23:59 of the same day.
    now = now - (now + kZone) % kDay + hour * kHour - 60000;
    holdClock(now);
    start();
    ASSERT_TRUE(playerGetsThrough());
    wait();
  };
  comeTo(12);
  const auto& point = shown<CMainCityLayer>()->uiLayer->nodes().base_panel.activityPanel.activity_btn.red_point;
  // At 11:59 the stamina is not yet there. Checking this first proves that noon brings it, and not
  // the login.
  EXPECT_NE(Logic->hpAwardStatus, 1);
  EXPECT_TRUE(until([] { return Logic->hpAwardStatus == 1; }));
  wait();
  EXPECT_TRUE(point->visible());

  comeTo(24);
  const auto asked = [&](const char* request) {
    return std::count_if(game.requests().begin(), game.requests().end(), [&](auto& sent) { return sent["name"].text() == request; });
  };
  const auto before = asked("GetExtraActivityView");
  // He leaves the city before midnight, and frames then run until the time of day has wrapped
  // round: at 23:59 it is far above one hour, just after midnight close to zero.
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); }));
  while ((now + kZone) % kDay > kHour) frame();
  EXPECT_EQ(asked("GetExtraActivityView"), before) << "he is elsewhere";
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(until([] { return isShown<CMainCityLayer>(); }));
  wait(100);
  // Exactly one more request: the missed change of day is made up for on the return, and not
  // twice.
  EXPECT_EQ(asked("GetExtraActivityView"), before + 1);
}

TEST_F(CityRoadTest, TheSettingsLeadOutOfTheAccount) {
  show<CSetLayer>("SetLayer");
  // Leaving the account must end at the login screen, not at the choice of a server.
  ASSERT_TRUE(walk::tap<CSetLayer>("logout_btn"));
  EXPECT_TRUE(reach<CLoginLayer>()) << toast();
}
}  // namespace qel::ui
