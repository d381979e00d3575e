/*
 * Plays the world map, its cities, fiefs, mines and buildings against made-up server data and a
 * clock that tests move by hand. The fixture fills the global data first, then a screen is opened
 * and reads it; later changes reach the screen through a reply, a push or an event. A request is
 * checked with sent or hasSent and answered with reply or refuse. Moving now alone does nothing:
 * ticks are needed before a screen notices the time. FiefTest adds the holders of fiefs and the
 * confirm dialogs.
 */
#include "game/Ui/WorldMap/CBigMap.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/BigMapMapCell.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/GVGLog.h"
#include "game/Ui/SignUp/CBigMapCity.h"
#include "game/Ui/WorldMap/CBigMapFief.h"
#include "game/Ui/WorldMap/CCityBuilding.h"
#include "game/Ui/WorldMap/CCityFields.h"
#include "game/Ui/WorldMap/CFieldsByUser.h"
#include "game/Ui/WorldMap/CFieldsByUsersList.h"
#include "game/Ui/WorldMap/CFiefPKNews.h"
#include "game/Ui/WorldMap/CFortressUplevel.h"
#include "game/Ui/WorldMap/WorldRules.h"
#include "support/Stage.h"
#include "support/StillScenes.h"
#include "walk/Shown.h"

namespace qel::ui {
using testing::ElementsAre;
using walk::shown;

/// A player of country 3 on the fourth day: 建邺 (3) with his fief and 襄阳 (20) are his country's, 许昌 (5) is another's.
struct WorldMap : Stage, StillScenes {
  static constexpr int64_t kDay = 86400000;
  WorldMap() {
    Logic = std::make_shared<CLogic>();
    // The fixture itself answers for the scenes, so a pushed scene is noted in pushed and not
    // opened.
    scenes = this;
    effectLoader = std::make_shared<EffectLoader>();
    KingData->BaseInfoData->parse(
        Value{{"userId", 7}, {"stepId", 100}, {"countryId", 3}, {"cityId", 3}, {"fiefId", 13}, {"serverStartTime", now - 3 * kDay - 1000}, {"cash", 100}});
    tell(1, now + 60000);
  }
  ~WorldMap() override {
    // The screens go first, while Logic and the effect loader that they may use still exist.
    Director::get().reset();
    effectLoader = nullptr;
    Logic = nullptr;
    scenes = nullptr;
  }
  int getCurRunningSceneId() const override { return SceneId::World_Map; }
  void pushSceneWithLoading(int id, const Value&) override { pushed.push_back(id); }
  std::vector<int> pushed;

  static Value city(int64_t id, int64_t country, bool war = false) { return {{"cityId", id}, {"countryId", country}, {"defense", 125}, {"isWar", war}}; }
  // Cities 3 and 20 are the player's, 5 and 21 belong to country 2, and 11 is being fought over.
  // Tests vary the phase and its end and leave the cities alone.
  Value world(int64_t period, int64_t end) {
    return {{"currPeriod", period}, {"endTime", end}, {"globalCitys", Value::list({city(3, 3), city(20, 3), city(5, 2), city(21, 2), city(11, 6, true)})}};
  }
  void tell(int64_t period, int64_t end) { WorldMapData->GlobalCityData->parse(world(period, end), 10548); }
  CBigMap& openMap() {
    Director::get().replace(CBigMap::createScene());
    settle();
    return *shown<CBigMap>();
  }
  // Goes from child to child without skipping a level, so a path has to name all the panels
  // between.
  static Node& part(Node& root, std::initializer_list<const char*> path) {
    Node* node = &root;
    for (const char* name : path) node = &bound::child(*node, name);
    return *node;
  }
  // An arrow's name tells its way: arrow_3_7 leads from city 3 to city 7. Hidden arrows are left
  // out, so a test sees what the player sees.
  std::vector<std::string> arrows(CBigMap& map) {
    std::vector<std::string> shown;
    for (Node* arrow : map.nodes().bkgPanel.mapbkg.WW_Panel.arrowPanel->childList())
      if (arrow->visible()) shown.push_back(arrow->name());
    return shown;
  }
};

TEST_F(WorldMap, ShowsWhoHoldsWhatAndWhatMayBeAttacked) {
  auto& map = openMap();
  auto& ww = map.nodes().bkgPanel.mapbkg.WW_Panel;
  EXPECT_TRUE(part(*ww.cityInfo_Panel, {"Panel_11", "frame_bkg"}).visible()) << "fought over";
  EXPECT_TRUE(part(*ww.cloudPanel, {"cloud_21"}).visible()) << "open on the fifth day";
  EXPECT_FALSE(part(*ww.cloudPanel, {"cloud_11"}).visible());
  // The marker stands on the player's own city, 3.
  EXPECT_EQ(ww.location_Panel->position(), part(*ww.cityInfo_Panel, {"Panel_3"}).position());
  EXPECT_THAT(arrows(map), testing::UnorderedElementsAre("arrow_3_7", "arrow_3_11", "arrow_3_9", "arrow_20_4")) << "one a city, none to those in clouds";
  KingData->BaseInfoData->countryId = 6;
  // Country 6 now holds a single city. The arrows from 3 and 20 must go and just the one from 15
  // remain, so a refresh has to hide as well as show.
  WorldMapData->GlobalCityData->parse(Value{{"globalCitys", Value::list({city(15, 6)})}}, 10548);
  map.refreshUI();
  EXPECT_THAT(arrows(map), ElementsAre("arrow_15_4"));
}

TEST_F(WorldMap, CloudsLiftWhenACityOpens) {
  auto& map = openMap();
  const Node& cloud = part(*map.nodes().bkgPanel.mapbkg.WW_Panel.cloudPanel, {"cloud_21"});
  // The clock stood at three days and one second after the start. This brings it to nine seconds
  // before five full days, when the cloud must still be there; the next ten seconds take it one
  // second past.
  now += 2 * kDay - 10000;
  tick(60);
  EXPECT_TRUE(cloud.visible());
  now += 10000;
  tick(60);
  EXPECT_FALSE(cloud.visible());
}

TEST_F(WorldMap, ComesNearToACityWhereverItLies) {
  auto& map = openMap();
  const Size screen = Director::get().visibleSize();
  // Cities from different parts of the map, since near an edge both the city and its pad have to
  // be fitted onto the screen.
  for (int64_t id : {13, 11, 15, 7, 19}) {
    const Vec2 home = map.nodes().bkgPanel.mapbkg->position();
    map.show(id);
    // The map is already on its way to the first city, so this second call must change nothing.
    map.show(3);  // too late
    tick(10);
    const Rect place = part(*map.nodes().bkgPanel.mapbkg.WW_Panel.pic_Panel, {("Panel_" + std::to_string(id)).c_str()}).worldBox();
    const Rect pad = named(*map.cityBtnPad, "cityListBtn_Panel").worldBox();
    for (const Rect& box : {place, pad}) EXPECT_TRUE(box.x >= 0 && box.y >= 0 && box.x + box.w <= screen.w && box.y + box.h <= screen.h) << id;
    Director::get().touches().tap(named(*map.cityBtnPad, "maskPanel"));
    tick(10);
    // Coming back must restore the place exactly, or it would drift a bit with each visit.
    EXPECT_EQ(map.nodes().bkgPanel.mapbkg->position(), home);
    EXPECT_FALSE(map.isNear());
  }
}

TEST_F(WorldMap, LeadsOnlyWhereThePlayerMayGo) {
  auto& map = openMap();
  // City 19 isn't open yet, so the way ends in a toast that tells the days left.
  map.openWar(19);
  EXPECT_EQ(toast(), "本国国力尚不足以进攻洛阳，请主公继续厉兵秣马！（2天后开放）");
  // City 5 is another country's: a toast comes and no screen opens. City 20 is the player's own
  // country's.
  map.openFiefs(5);
  EXPECT_EQ(toast(), "本国尚未攻占该城池，不可挑战封地");
  EXPECT_FALSE(shown<CBigMapFief>());
  map.openFiefs(20);
  EXPECT_TRUE(shown<CBigMapFief>());
}

TEST_F(WorldMap, ACitysPadLeadsToItsWarAndItsFiefs) {
  auto& map = openMap();
  map.show(3);
  settle();
  tap(map, "cityListBtn_Panel", "fief_btn");
  EXPECT_TRUE(shown<CBigMapFief>());
  shown<CBigMapFief>()->remove();
  settle();
  // Closing the fiefs also brings the map back from the city, so the next show isn't refused as
  // one too many.
  EXPECT_FALSE(map.isNear());
  map.show(3);
  settle();
  tap(map, "cityListBtn_Panel", "apply_btn");
  EXPECT_TRUE(shown<CBigMapCity>());
}

/// Whether the server refuses, is silent, or names the same end again.
TEST_F(WorldMap, APhaseThatRanOutIsAskedForUntilTheNextOneIsThere) {
  // Kept, so that a later reply can name this very end again although it is past.
  const int64_t end = now + 60000;
  tell(1, end);
  openMap();
  auto& title = part(*shown<CBigMapUI>(), {"bkgPanel", "Panel_WW", "titlePanel"});
  EXPECT_TRUE(title.visible());
  // One second beyond the end of the phase.
  now += 61000;
  tick(15);
  refuse("GetGlobalCity", 1000);
  // Long enough for the map to wait and ask again after the refusal.
  tick(170);
  // An end that has already passed settles nothing, so the map must go on asking.
  reply("GetGlobalCity", world(1, end));
  tick(170);
  // Three questions by now: the refused one, the one answered with the old end, and the one still
  // open, which the next reply answers.
  for (int asked = 0; asked < 3; asked++) sent("GetGlobalCity");
  reply("GetGlobalCity", world(3, now + 100000));
  tick(10);
  EXPECT_EQ(dynamic_cast<Text&>(part(title, {"title"})).text(), "国战进行中");
  tick(200);
  // With an end that lies ahead the asking stops.
  EXPECT_FALSE(hasSent("GetGlobalCity"));
}

TEST_F(WorldMap, WhyAWayElsewhereEndedHereIsToldBeforeTheContest) {
  KingData->fiefRedPoint = data::CKingData::kOpen;
  // First with a message left over from elsewhere, then with none. The message goes before the
  // news of the contest, which shows by itself in the second round.
  for (const std::string why : {"网络状况不佳", ""}) {
    Director::get().replace(CBigMap::createScene());
    if (!why.empty()) Tools->delayTips(why);
    tick(10);
    EXPECT_EQ(toast(), why.empty() ? "采集竞赛已开启，请主公前往边境金矿中参加!" : why);
  }
}

TEST_F(WorldMap, MinesTellWhoHasRoomAndWhereThePlayerMayGo) {
  Value::List mines;
  // Mine 3 is full with 450 of 450. Mine 9 has as much room as mine 8, so what keeps the player
  // out there is the country and not the number.
  for (auto [id, count] : {std::pair(2, 60), {3, 450}, {8, 20}, {9, 20}}) mines.push_back({{"goldMineId", id}, {"curPersonNum", count}, {"maxPersonNum", 450}});
  WorldMapData->GlobalGoldData->parse({{"mines", Value::list(mines)}}, 10682);
  EXPECT_TRUE(MineView::GoldMineBeVisitable(2) && MineView::GoldMineBeVisitable(8));
  EXPECT_FALSE(MineView::GoldMineBeVisitable(3)) << "full";
  EXPECT_FALSE(MineView::GoldMineBeVisitable(9)) << "another country's";
  KingData->redPointBigMap.bianjing = true;
  auto& map = openMap();
  tap(shown<CBigMapUI>(), "gold_btn");
  int marked = 0;
  for (int area = 1; area <= 15; area++) {
    Node& panel = part(map, {"bkgPanel", "mapbkg", "Gold_Panel", ("Panel_" + std::to_string(area)).c_str()});
    // A red point in a hidden panel can't be seen and isn't counted.
    marked += panel.visible() && part(panel, {"red_point"}).visible();
  }
  // Two mines of the list can be visited, yet just one area carries the mark.
  EXPECT_EQ(marked, 1);
}

struct FiefTest : WorldMap {
  static Value user(int64_t id) {
    return {{"userId", id}, {"name", "张辽"}, {"power", 9}, {"icon", "1"}, {"countryId", 2}, {"heroIds", Value::list({80004003})}};
  }
  // The reply for a fief: who holds it, the free challenges left of 3, and 1 of 2 in num. With
  // free at 0 a challenge costs something.
  static Value view(int64_t fiefId, Value::List users, int64_t free = 3) {
    return {{"cityId", 3}, {"fiefId", fiefId}, {"users", Value::list(std::move(users))}, {"freeNum", free}, {"totalFreeNum", 3}, {"num", 1}, {"totalNum", 2}};
  }
  Ref<CConfirmDialog> question() { return shown<CConfirmDialog>(); }
  // The first settle lets the dialog finish opening before it is tapped, the second lets its
  // consequence arrive, such as the next dialog.
  void answer(const char* button) {
    settle();
    tap(*question(), button);
    settle();
  }
};

TEST_F(FiefTest, AnEmptyFiefIsTakenAfterTheWarningAndThePrice) {
  const auto list = open(make<CFieldsByUsersList>(view(20, {}, 0)));  // poorer than the player's own
  tap(*list, "owner1");
  // A no at the warning ends it: nothing may be sent, and the fief can be tapped afresh.
  answer("NObtn");
  EXPECT_FALSE(hasSent("PkFief"));
  tap(*list, "owner1");
  answer("YESbtn");
  ASSERT_TRUE(question()) << "the second paid challenge";
  answer("YESbtn");
  EXPECT_EQ(sent("PkFief")["fiefId"].num(), 20);
  // The answer is still awaited. This tap must neither ask nor send again, which hasSent shows
  // below, as the first request was already taken by sent.
  tap(*list, "owner1");  // still under way
  int64_t moved = 0;
  eventManager->listen("changeCity", [&](const Value& city) { moved = city.num(); });
  // No fiefId comes with this reply; the player's new fief is the one whose list is open, 20.
  reply("PkFief", {{"my", user(7)}, {"enter", 1}});
  EXPECT_FALSE(hasSent("PkFief"));
  EXPECT_EQ(moved, 3);
  EXPECT_EQ(KingData->BaseInfoData->fiefId, 20);
  // It was 1 before the challenge, which used it up.
  EXPECT_EQ(list->view()["num"].num(), 0);
  EXPECT_EQ(dynamic_cast<Text&>(named(*list, "owner1", "name")).text(), "张辽");
}

TEST_F(FiefTest, AFiefIsCalledByItsRank) {
  for (auto [id, name] : {std::pair(1, "大将军封地"), {22, "封地"}})
    EXPECT_EQ(dynamic_cast<Text&>(named(*open(make<CFieldsByUsersList>(view(id, {}))), "infoPanel", "lv")).text(), name);
}

TEST_F(FiefTest, AHolderIsChallengedAndTheFightShown) {
  // The defeat comes first, because a victory makes fief 8 the player's own and there would be
  // nobody left to challenge.
  for (bool won : {false, true}) {
    const auto list = open(make<CFieldsByUsersList>(view(8, {user(9), user(10)})));
    EXPECT_FALSE(named(*list, "change_btn").shown());
    tap(*list, "owner2");
    settle();
    tap(shown<CFieldsByUser>(), "btn");
    // Places count from 1, as the names owner1 and owner2 do.
    EXPECT_EQ(sent("PkFief")["pos"].num(), 2);
    reply("PkFief", {{"enter", won}, {"fiefId", won ? 8 : 13}, {"cityId", 3}, {"combatId", "f1"}});
    EXPECT_EQ(KingData->BaseInfoData->fiefId, won ? 8 : 13);
    // A victory closes the window of the beaten holder; after a defeat it stays for another try.
    EXPECT_EQ(bool(shown<CFieldsByUser>()), !won);
    // One of the three free challenges is gone, whoever won.
    EXPECT_EQ(list->view()["freeNum"].num(), 2);
    // Taking the list out empties it, so that the second round sees just its own fight.
    EXPECT_THAT(std::exchange(pushed, {}), ElementsAre(SceneId::Combat));
    list->remove();
  }
}

TEST_F(FiefTest, OtherHoldersAreWaitedFor) {
  const auto list = open(make<CFieldsByUsersList>(view(8, {user(9), user(10), user(11), user(12)})));
  tap(*list->find("change_btn"));
  tap(*list->find("owner2"));
  // The tap comes while new holders are being asked for, so a window would show someone who is
  // about to be replaced.
  EXPECT_FALSE(shown<CFieldsByUser>()) << "he is about to go";
  reply("GetFief", view(8, {user(13), user(14), user(15), user(16)}));
  // Time for the new holders to take their places; after that a tap counts again.
  tick(60);
  tap(*list->find("owner2"));
  EXPECT_TRUE(shown<CFieldsByUser>());
}

TEST_F(FiefTest, TheOwnFiefIsMarkedAndCollectedOnce) {
  const auto map = open(make<CBigMapFief>(3));
  reply("GetCityFiefList", {{"fiefs", Value::list({{{"fiefId", 1}, {"userName", "曹仁"}}, {{"fiefId", 13}, {"userName", "刘备"}}})}});
  Node& panel = part(*map, {"fiefMapScrollView", "mapbkg", "capitalPanel"});
  // The marker is moved to the player's fief, 13, and carries the button for collecting.
  EXPECT_EQ(part(panel, {"locationPanel"}).position(), part(panel, {"fied13"}).position());
  auto& button = dynamic_cast<Button&>(part(panel, {"locationPanel", "collect_btn"}));
  EXPECT_FALSE(button.visible());
  // The button waits for this message and is hidden until the server says that there is something
  // to collect.
  push("FiefResMsg");
  EXPECT_TRUE(button.visible());
  // Phase 3 is the war, in which the button can be seen but sends nothing.
  tell(3, now + 60000);
  // Brings the button into view, so that the tap can reach it.
  map->scrollToMyFief();
  tick(60);
  tap(button);
  EXPECT_FALSE(hasSent("GainFiefResource")) << "not during a war";
  tell(5, now + 60000);
  // Two taps before the answer. One request is taken by sent and no second may be left afterwards,
  // or the yield would be asked for twice.
  for (int i = 0; i < 2; i++) Director::get().touches().tap(button);
  sent("GainFiefResource");
  reply("GainFiefResource", {{"silver", 120}, {"ticket", 5}});
  EXPECT_FALSE(hasSent("GainFiefResource"));
  EXPECT_EQ(toast(), "恭喜您，获得120银币, 选票 5");
  EXPECT_FALSE(button.visible());
  eventManager->sendEvent("updateCityOrFief", Value{{"enter", true}, {"freeNum", 1}, {"num", 1}});
  // The event made the map ask for the list again. Fief 1 now comes without a userName, which
  // reads as held by nobody.
  reply("GetCityFiefList", {{"fiefs", Value::list({{{"fiefId", 1}}})}});
  EXPECT_EQ(dynamic_cast<Text&>(part(panel, {"fied1", "titlebkg", "userName"})).text(), "无人占领") << "he has left it";
}

TEST_F(FiefTest, ARefusalLeavesAWayBack) {
  openMap().openFiefs(3);
  settle();
  const auto map = shown<CBigMapFief>();
  // Both requests of the opening fail, so the screen has no data at all, but it must still cover
  // the map and let itself be closed.
  refuse("GetCityFiefList", 1000);
  refuse("ShowFiefs", 1000);
  EXPECT_TRUE(named(*map, "ground").shown()) << "the world map doesn't shine through";
  Node* below = shown<CBigMapUI>()->find("rank_btn");
  // tap returns the node that took the touch; it mustn't be the button of the map underneath.
  EXPECT_NE(Director::get().touches().tap(*below), below);
  tap(*map, "PKnews_btn");
  refuse("GetFiefPkReports", 1000);
  settle();
  tap(shown<CFiefPKNews>(), "maskPanel");
  EXPECT_FALSE(shown<CFiefPKNews>());
  tap(*map, "back_btn");
  EXPECT_FALSE(shown<CBigMapFief>());
}

TEST_F(FiefTest, ACitysFiefsStandInRows) {
  const auto rows = [](int64_t count) {
    std::vector<int64_t> ids, widths;
    for (int64_t id = 1; id <= count; id++) ids.push_back(id);
    for (auto& row : CCityFields::classify(ids)) widths.push_back(int64_t(row.size()));
    return widths;
  };
  // The first row has one fief, the second two, the following up to four, and the last fief stands
  // alone. For 22 that is 1 + 2 + 4 * 4 = 19, then the 2 left over, then the 1.
  EXPECT_THAT(rows(16), ElementsAre(1, 2, 4, 4, 4, 1));
  EXPECT_THAT(rows(22), ElementsAre(1, 2, 4, 4, 4, 4, 2, 1));
  EXPECT_THAT(rows(1), ElementsAre(1));
  EXPECT_THAT(rows(0), ElementsAre());
}

TEST_F(WorldMap, ACityIsDevelopedOneBuildingAtATime) {
  // A city of level 3 with ore in plenty, so that neither can stand in the way of the building.
  const auto state = [](Value building) {
    return Value{{"citys", Value::list({{{"cityId", 3}, {"countryId", 3}, {"cityLv", 3}, {"ore", 99999}, {"builds", Value::list({building})}}})}};
  };
  WorldMapData->parse(state({{"buildId", 10201104}, {"lv", 2}}), 10718);
  const auto screen = open(make<CCityBuilding>(3));
  // The data is already parsed, but the screen waits for the reply to its own EnterCountryCity
  // before it shows a building.
  EXPECT_FALSE(part(*screen, {"UIPanel", "fortress_2"}).visible()) << "nothing is known yet";
  reply("EnterCountryCity", {{"cityId", 3}});
  tap(part(*screen, {"UIPanel", "fortress_2", "btn"}));
  settle();
  auto& window = *shown<CFortressUplevel>();
  tap(window, "up_btn");
  EXPECT_EQ(sent("LvCityBuild")["buildId"].num(), 10201104);
  // The new state with its end in ten seconds must be in place before the reply, as that is when
  // the window looks at it again.
  WorldMapData->parse(state({{"buildId", 10201104}, {"lv", 2}, {"endTime", now + 10000}}), 10718);
  reply("LvCityBuild", {{"cityId", 3}});
  EXPECT_FALSE(dynamic_cast<Button&>(named(window, "up_btn")).enabled());
  EXPECT_TRUE(part(*screen, {"UIPanel", "fortress_2", "bar"}).visible());
  // One second past the end; the screen must notice it by itself and ask for the city anew.
  now += 11000;
  tick(15);
  EXPECT_TRUE(hasSent("EnterCountryCity"));
}

TEST_F(WorldMap, PlacesOfTheGridGoBothWays) {
  // Node 2 stands in column 3 and row 2 of a grid whose places measure 5760 x 3840. The next line
  // goes the same way back.
  EXPECT_EQ(MapGeometry::convertToBigMap(2, {10, 20}), (Vec2{3 * 5760 + 10, 2 * 3840 + 20}));
  EXPECT_EQ(MapGeometry::convertToMapNode({3 * 5760 + 10, 2 * 3840 + 20}), std::pair(int64_t(2), Vec2{10, 20}));
  // Column 6 lies beyond the grid, which gives the id 0 for no node. A cell refuses that id, as
  // the last line shows.
  EXPECT_EQ(MapGeometry::convertToMapNode({6 * 5760, 5}).first, 0);
  EXPECT_EQ(MapGeometry::convertToSmallMap(15, {2880, 1920}), (Vec2{0.1f, 0.1f}));

  CBigMapMapCell cell, above, left;
  for (auto [one, id] : {std::pair(&cell, 2), {&above, 16}, {&left, 19}}) one->reset(id);
  above.getMapNode()->setPosition({0, 500});
  left.getMapNode()->setPosition({-500, 0});
  // Both neighbours are entered under wrong directions on purpose. refreshAround sorts them by
  // where they stand: the one 500 higher becomes "up", the one 500 to the left "left".
  cell.setMapAround("down", &above);
  cell.setMapAround("up", &left);
  cell.refreshAround();
  EXPECT_EQ(cell.getMapAround("up"), &above);
  EXPECT_EQ(cell.getMapAround("left"), &left);
  EXPECT_EQ(cell.getPosNetsConfig().size(), 8u);
  EXPECT_THROW(cell.reset(0), std::invalid_argument);
}
}  // namespace qel::ui
