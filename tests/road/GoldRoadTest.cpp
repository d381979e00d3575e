/*
 * Plays the gold mine through its windows: marches, reports, the contest, guild calls, revenge,
 * purchases and the ways in and out. The fixture brings the player into area 3 without a base, and
 * most tests then call settle before they send armies with march. A tap only asks the server, so
 * the tests wait for the client's copy of the state to change before going on. The ends of marches
 * are awaited with later, quicker answers with until. Where a case needs special conditions, the
 * player's record on the server is changed directly.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/GoldMine/CGoldContestLayer.h"
#include "game/Ui/GoldMine/CGoldCountryInfoLayer.h"
#include "game/Ui/GoldMine/CGoldItemLayer.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldenHouseInfoLayer.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"
#include "game/Ui/GoldMine/CSelectArmyLayer.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldShop.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/Ui/GoldMine/GoldenInfoLayer.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "game/config/EntityName.h"
#include "road/Road.h"
#include "standin/Crowd.h"
#include "standin/GoldNews.h"

namespace qel::ui {
/// In a mining area with the server at the other end.
struct GoldRoad : Road {
  static constexpr int64_t kArea = 3, kHome = 11515, kRival = 11514;
  // The account's traits are set before the way in begins, so the player is created with them. A
  // failed assertion in here keeps the body of the test from running.
  void SetUp() override {
    game.begin({{"quiet", 1}, {"countryId", 3}});
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough());
    Logic->enterGoldWar({{"goldMineId", kArea}});
    // The map already exists beneath the loading layer, so being shown is not enough: taps would
    // meet the layer above.
    ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); }));
    wait();
  }
  void wait(int frames = 60) {
    while (frames--) frame();
  }
  // Takes a fresh copy of the tile, so call it again once something may have changed there.
  static CTileData tile(int64_t point) { return goldMineWar->getTileManager().getTileData(point); }
  // Builds the base at kHome by way of the windows. The rival on the neighbouring point brings up
  // the conflict window, which has to be confirmed. True means that the base has arrived in the
  // client's data, which march and main depend on.
  bool settle() {
    goldWindows::tile({480, 320}, tile(kHome));
    wait();
    if (!walk::tap<GoldenInfoLayer>("btn")) return false;
    wait();
    return walk::tap<GoldenConflictLayer>("ok_btn") && until([] { return gold::me() != nullptr; });
  }
  // True says no more than that the button was tapped. Whether the army has left is seen from
  // main, so callers wait for Marches first.
  bool march(int64_t point) {
    goldWindows::selectArmy(tile(point));
    wait();
    return walk::tap<CSelectArmyLayer>("btn");
  }
  // Dereferences the first army without a check, so the player needs a base in this area.
  static gold::State main() { return gold::stateOf(*gold::myArmy(1)); }
};

TEST_F(GoldRoad, AVictoryIsReportedWatchedAndLeadsBack) {
  ASSERT_TRUE(settle());
  EXPECT_TRUE(KingData->BaseInfoData->goldId == kArea);
  ASSERT_TRUE(march(kRival));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  Node& point = named(shown<CGoldMineLayer>(), "PK_btn", "red_point");
  ASSERT_TRUE(until([&] { return point.visible(); })) << "the battle has begun";
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  auto& list = dynamic_cast<ListView&>(named(shown<CGoldenPKnewsLayer>(), "myListView"));
  // The reference lets go when the row is destroyed, so its turning empty below shows that the
  // battle left the list without a touch.
  const Ref<Node> live = list.row(0);
  EXPECT_TRUE(named(*live, "barbkg").visible());
  ASSERT_TRUE(until([&] { return !live; })) << "it ends by itself";
  ASSERT_TRUE(walk::tap<CGoldenPKnewsLayer>("close_btn"));
  ASSERT_TRUE(later([] { return main() == gold::State::Waits; })) << "the army is home";
  wait();
  // The list is opened again after the army's return, so that it holds the report of the finished
  // battle.
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  auto& reports = dynamic_cast<ListView&>(named(shown<CGoldenPKnewsLayer>(), "myListView"));
  // Tries one report: rows without a visible replay button are passed over, the others are
  // scrolled into view and tapped. The scroll position is a percentage from first to last row, so
  // index 2 of 5 rows gives 50.
  const auto watch = [&](Node& row) {
    Node* replay = row.find("playback_btn");
    if (!replay || !replay->visible()) return false;
    reports.jumpTo(100 * float(reports.indexOf(row)) / float(reports.count() - 1));
    wait(5);
    // The tap returns the node it hit; comparing it makes sure that the replay button, and nothing
    // lying over it, was met.
    return Director::get().touches().tap(*replay) == replay;
  };
  // Stops at the first report whose replay could be tapped, since that tap leads away from the
  // list.
  ASSERT_TRUE(std::any_of(reports.rows().begin(), reports.rows().end(), [&](auto& row) { return watch(*row); }));
  ASSERT_TRUE(until(isShown<CCombat>)) << toast();
  ASSERT_TRUE(until([] { return isShown<CCombatResultPVP>(); }));
  // The result needs two further rounds of frames before its button is pressed.
  wait(120);
  ASSERT_TRUE(walk::tap<CCombatResultPVP>("back_btn"));
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); })) << toast();
  EXPECT_TRUE(gold::me()) << "his base still stands";
}

TEST_F(GoldRoad, ABaseDigsAndABrigandPaysWhatHisWindowLists) {
  ASSERT_TRUE(settle());
  const int64_t dug = KingData->BaseInfoData->userGoldNum;
  // Gives the point of the first brigand found in that state, or 0 if there is none; hence the
  // comparisons with 0.
  const auto brigand = [](int64_t status) -> int64_t {
    for (auto& [id, user] : GoldMineWarData->goldUsers)
      if (user->userType == GOLD::USER_TYPE::BRIGAND && user->sts == status) return user->pointId;
    return 0;
  };
  ASSERT_TRUE(until([&] { return brigand(GOLD::BRIGAND_STS::CAMP) != 0; }));
  // Adds up what the player owns of the things in the named pack. A rise across one march means
  // that the pack was paid out, whatever amounts it holds.
  const auto has = [](const char* pack) {  // what is sure to be in it
    int64_t sum = 0;
    const Row kind = Tools->takeConfig("config/Data/battle/GoldBrigandNpc", 3);
    for (auto& drop : Tools->takeDrokPack(kind.num(ColumnName(pack)))) sum += dataCenter->takeTotalTreasure(drop.num("dropentId"));
    return sum;
  };
  // Read once, because the brigand's state changes in the course of the fights and he could then
  // no longer be found as a camp.
  const int64_t point = brigand(GOLD::BRIGAND_STS::CAMP);
  // Four marches to the same point: two ordinary victories, the last blow, and then what is left
  // when he is beaten. The sum is taken anew before each, as the packs may share items.
  for (const char* pack : {"winAtkDropId", "winAtkDropId", "lastAtkDropId", "overDropId"}) {
    const int64_t before = has(pack);
    ASSERT_TRUE(march(point)) << pack;
    // Marches has to be seen first. The army also waits before it leaves, so looking for Waits
    // alone would succeed at once.
    ASSERT_TRUE(until([] { return main() == gold::State::Marches; }) && later([] { return main() == gold::State::Waits; })) << toast();
    EXPECT_GT(has(pack), before) << pack;
  }
  EXPECT_FALSE(brigand(3)) << "the chest is fetched";
  // The base has been digging all the while, so at least 20 more gold is expected than at the
  // start.
  EXPECT_GE(KingData->BaseInfoData->userGoldNum, dug + 20);
}

TEST_F(GoldRoad, TheContestBeginsMovesAndEndsInRankings) {
  auto& layer = *shown<CGoldMineLayer>();
  Node& bar = named(layer, "barPanel");
  ASSERT_TRUE(until([&] { return bar.visible(); }));
  // Reads the label anew each time; the contest is seen to move when this text differs from the
  // one noted before.
  const auto gold = [&] { return dynamic_cast<Text&>(named(bar, "data_1")).text(); };
  const std::string before = gold();
  ASSERT_TRUE(until([&] { return gold() != before; }));
  auto& task = dynamic_cast<Button&>(named(layer, "openPanel", "btn"));
  // Two taps directly after each other stand for an impatient player. The client must let just one
  // claim through, or the refusal would appear as a toast.
  Director::get().touches().tap(task);
  Director::get().touches().tap(task);
  wait();
  EXPECT_EQ(toast().find("操作失败"), std::string::npos) << "a second claim would be refused";
  // The second wait begins only if the first runs out, which doubles the patience for the end of
  // the contest.
  ASSERT_TRUE(until([] { return GoldMineWarData->sts == 1; }) || until([] { return GoldMineWarData->sts == 1; }));
  wait();
  const std::pair<std::vector<int64_t>, const char*> ends[] = {{{9000, 5000}, "魏国胜利"}, {{5000, 9000}, "蜀国胜利"}};
  // The gold of the sides is written into the server's news, once with the first ahead and once
  // with the second. The board is closed between the rounds so that it is built from the new
  // numbers; the last one stays open for the ranking.
  for (auto& [sides, winner] : ends) {
    if (auto* board = shown<CGoldContestLayer>()) board->remove();
    game.players().back().of<GoldNews>().gold = sides;
    ASSERT_TRUE(walk::tap<CGoldMineLayer>("view_btn"));
    wait();
    EXPECT_EQ(dynamic_cast<Text&>(named(shown<CGoldContestLayer>(), "timebkg", "title")).text(), winner);
  }
  ASSERT_TRUE(walk::tap<CGoldContestLayer>("player_rank_btn"));
  wait();
  EXPECT_EQ(dynamic_cast<ListView&>(named(shown<CGoldMinePersonalRank>(), "playerListview")).count(), 10u);
}

TEST_F(GoldRoad, AGuildJoinedHereBringsItsReportsAndHearsCalls) {
  ASSERT_TRUE(settle());
  // The house is opened by the id of the owner that the rival's tile links to; his guild is then
  // joined from there.
  goldWindows::house(tile(kRival).linkId);
  wait();
  ASSERT_TRUE(walk::tap<CGoldenHouseInfoLayer>("union_btn"));
  ASSERT_TRUE(until([] { return KingData->BaseInfoData->guildId != 0; })) << toast();
  // The window may have closed itself on joining, so it is removed only if it is still there.
  if (auto* house = shown<CGoldenHouseInfoLayer>()) house->remove();
  wait();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  ASSERT_TRUE(walk::tap<CGoldenPKnewsLayer>("btn_friends"));
  wait();
  EXPECT_GT(dynamic_cast<ListView&>(named(shown<CGoldenPKnewsLayer>(), "guildListView")).count(), 0u);
  shown<CGoldenPKnewsLayer>()->remove();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("invite_btn"));
  wait();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("btn_collect"));
  auto& calls = dynamic_cast<ListView&>(named(shown<GoldenUnionInviteLayer>(), "CollectPanel"));
  // Noted before the call goes out, so that the new entry is told apart from calls already listed.
  const size_t before = calls.count();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("ok_btn"));
  EXPECT_TRUE(until([&] { return calls.count() == before + 1; })) << toast();
}

TEST_F(GoldRoad, ACallLeadsToTheCallersAreaAndShowsHisBase) {
  Player& he = game.players().back();
  // Puts the player into the guild of person 2003 on the server's side, sparing the test the way
  // through an application.
  for (auto field : {"guildId", "guildName"}) he.user.set(field, he.world.of<Crowd>().people.get(2003)[field]);
  goldWindows::open<GoldenUnionInviteLayer>(Value(kArea));
  wait();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("btn_collect"));
  wait(5);
  // Leads to the area of the first call in the list; a question comes up before he leaves this
  // one.
  Director::get().touches().tap(named(*dynamic_cast<ListView&>(named(shown<GoldenUnionInviteLayer>(), "CollectPanel")).row(0), "goto_btn"));
  ASSERT_TRUE(until(isShown<CConfirmDialog>)) << toast();
  wait();
  ASSERT_TRUE(walk::tap<CConfirmDialog>("YESbtn"));
  // The id can be 0 while no area is entered, so a mere difference from kArea would also be met
  // halfway.
  ASSERT_TRUE(until([] { return GoldMineWarData->goldMineId && GoldMineWarData->goldMineId != kArea && isShown<CGoldMineLayer>(); }));
  const auto caller = gold::user(Logic->enterGoldMineData["userId"].num());
  ASSERT_TRUE(caller);
  // Works out where the caller's tile lies on the screen. It must be the middle, give or take one
  // unit.
  const Vec2 base = goldMap->worldFromNode(goldMap->getTileCenterPosById(caller->pointId));
  EXPECT_NEAR(base.x, Director::get().visibleSize().w / 2, 1);
  EXPECT_NEAR(base.y, Director::get().visibleSize().h / 2, 1);
}

TEST_F(GoldRoad, AnArmyThatACampDroveOffIsHurtForAWhile) {
  constexpr int64_t kCamp = 10909;
  // Tries 10910, 10911 and so on until a base stands. The ten frames after each attempt give the
  // server time to answer before the next point is tried.
  for (int64_t beside = kCamp + 1; !gold::me(); beside++) {  // the first free point
    buildBase(beside);
    wait(10);
  }
  ASSERT_TRUE(march(kCamp));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  // The army loses against the camp and comes out hurt, with its bar at 0. After its rest it must
  // stand at 50 without any help.
  ASSERT_TRUE(later([] { return main() == gold::State::Hurt; }));
  EXPECT_EQ(dynamic_cast<Bar&>(named(shown<CGoldMineLayer>(), "army1", "LoadingBar")).percent(), 0);
  ASSERT_TRUE(until([] { return gold::myArmy(1)->status == GOLD::ARMY_STATUS::REST; })) << "asked for when its time was up";
  wait();
  // Finds the bar again at each call, so the waits below see the strength as it is drawn at that
  // moment.
  const auto strength = [] { return dynamic_cast<Bar&>(named(shown<CGoldMineLayer>(), "army1", "LoadingBar")).percent(); };
  EXPECT_EQ(strength(), 50);

  ASSERT_TRUE(walk::tap<CGoldMineLayer>("item"));
  wait();
  // The orders are addressed by their place in the panel: the first fills the army to 100, the
  // third raises the action points.
  const auto orders = named(shown<CGoldItemLayer>(), "listPanel").childList();
  Director::get().touches().tap(named(*orders[0], "btn"));  // conscripts
  EXPECT_TRUE(until([&] { return strength() == 100; })) << toast();
  const int64_t points = KingData->BaseInfoData->actionPoint;
  Director::get().touches().tap(named(*orders[2], "btn"));
  EXPECT_TRUE(until([&] { return KingData->BaseInfoData->actionPoint > points; })) << toast();
}

TEST_F(GoldRoad, RevengeLeadsIntoTheAreaOfTheFightAndTheWayBackToHisBase) {
  ASSERT_TRUE(settle());
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  auto& reports = dynamic_cast<ListView&>(named(shown<CGoldenPKnewsLayer>(), "myListView"));
  // Goes through the reports until a revenge button has brought up the question. Rows without a
  // visible one are skipped, as reports may come from fights that allow no revenge.
  for (size_t i = 0; i < reports.count() && !isShown<CConfirmDialog>(); i++) {
    Node* revenge = reports.row(i)->find("revenge_btn");
    if (!revenge || !revenge->visible()) continue;
    // Scrolls a little beyond the row's own share: the second of four rows gives 50.
    reports.jumpTo(100 * float(i + 1) / float(reports.count()));
    wait(5);
    // Tapped twice with no frames run in between, as a hasty player would.
    Director::get().touches().tap(*revenge);
    Director::get().touches().tap(*revenge);
    wait();
  }
  ASSERT_TRUE(walk::tap<CConfirmDialog>("YESbtn")) << toast();
  // Waits for an area that is entered and is another one, since the id may be 0 on the way.
  ASSERT_TRUE(until([] { return GoldMineWarData->goldMineId && GoldMineWarData->goldMineId != kArea && isShown<CGoldMineLayer>(); })) << toast();
  const auto foe = gold::user(Logic->enterGoldMineData["userId"].num());
  ASSERT_TRUE(foe);
  EXPECT_NEAR(goldMap->worldFromNode(goldMap->getTileCenterPosById(foe->pointId)).x, Director::get().visibleSize().w / 2, 1);
  // The client's data is now that of the foe's area, in which the player has no base. Helpers that
  // need one, such as main, must not be called here.
  EXPECT_FALSE(gold::me()) << "his own base stands elsewhere";
  Logic->enterGoldWarFromGold({{"goldMineId", kArea}});
  ASSERT_TRUE(until([] { return GoldMineWarData->goldMineId == kArea && isShown<CGoldMineLayer>(); })) << toast();
  ASSERT_TRUE(gold::me());
  // After the return the base is not merely there but on its old point.
  EXPECT_TRUE(gold::me()->pointId == kHome);
}

TEST_F(GoldRoad, AnotherCountrysSmallAreaIsOnlyLookedAt) {
  constexpr int64_t kForeign = 9;
  Logic->enterGoldWarFromGold({{"goldMineId", kForeign}});
  ASSERT_TRUE(until([] { return GoldMineWarData->goldMineId == kForeign && isShown<CGoldMineLayer>(); }));
  // Goes past the windows and asks for the base directly, so the refusal is that of the building
  // call itself. The toast must say so and no base may appear.
  buildBase(20807);
  wait();
  EXPECT_EQ(toast(), "非本国边境金矿，不可筑城采集！");
  EXPECT_FALSE(gold::me());
}

TEST_F(GoldRoad, AStationedArmyComesHomeWhenCalledBack) {
  constexpr int64_t kCamp = 11616;
  ASSERT_TRUE(settle());
  ASSERT_TRUE(march(kCamp));
  ASSERT_TRUE(later([] { return main() == gold::State::Guards; })) << toast();
  // The camp belongs to an owner with a list of armies; the window shows that list, and with it
  // the player's own army and the button to call it back.
  goldWindows::countryArmy(tile(kCamp).linkId);
  wait();
  ASSERT_TRUE(walk::tap<CGoldCountryInfoLayer>("backbtn"));
  wait();
  ASSERT_TRUE(walk::tap<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  // Once the army is on its way home, its panel is hidden and no army in the camp's list belongs
  // to the player any more.
  EXPECT_FALSE(named(shown<CGoldCountryInfoLayer>(), "ArmyPanel").visible());
  for (auto& [id, army] : gold::user(tile(kCamp).linkId)->armyList) EXPECT_TRUE(army->userId != gold::me()->userId);
  ASSERT_TRUE(later([] { return main() == gold::State::Waits; })) << toast();
}

TEST_F(GoldRoad, AFarMarchIsCalledBackOrSpedUpForWhatItsWindowSays) {
  ASSERT_TRUE(settle());
  // A reference and not a copy, so the points and the cash read below are the current ones after
  // each press.
  const auto& me = *KingData->BaseInfoData;
  // Opens the window of the first army and presses one of its buttons, waiting after both so that
  // the answer is in before the numbers are compared.
  const auto press = [this](const char* button) {
    EXPECT_TRUE(walk::tap<CGoldMineLayer>("army1"));
    wait();
    EXPECT_TRUE(walk::tap<CPlayerTroopOperaLayer>(button));
    wait();
  };
  // Taken before the march, which costs 10 points; calling it back returns 3. From 50 he would
  // come to 43.
  const int64_t orders = me.actionPoint;
  ASSERT_TRUE(march(11703));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  press("quit_btn");
  EXPECT_TRUE(me.actionPoint == orders - 10 + 3) << toast();
  ASSERT_TRUE(later([] { return main() == gold::State::Waits; }));

  ASSERT_TRUE(march(11703));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  // The end of the march is noted before the first speeding up, so that the difference below
  // covers both presses.
  const int64_t cash = me.cash, end = gold::myArmy(1)->endime;
  press("faster_btn");
  EXPECT_TRUE(me.cash == cash - 5) << toast();
  press("faster_btn");
  // The price rises: 5 for the first press and 10 for the second make 15. Together they bring the
  // arrival forward by 4 times 60000 milliseconds.
  EXPECT_TRUE(me.cash == cash - 15) << toast();
  EXPECT_TRUE(gold::myArmy(1)->endime == end - 4 * 60000);
  // The same button that worked on the first march is refused now, because the army counts as more
  // than two minutes under way.
  press("quit_btn");
  EXPECT_EQ(toast(), "部队已行军超过2分钟，不可撤回！");
}

TEST_F(GoldRoad, WhoHasNoOrderToMoveHisBaseBuysOneThere) {
  ASSERT_TRUE(settle());
  const auto orders = [] { return dataCenter->takeTotalTreasure(ent::qianchengling); };
  Player& he = game.players().back();
  // Takes away as many orders as the client shows and tells it so. The wait that follows is
  // needed, or the move would still find an order in the old data.
  he.pay(ent::qianchengling, orders()), he.tell();
  ASSERT_TRUE(until([&] { return !orders(); }));
  const int64_t cash = KingData->BaseInfoData->cash;
  // Asks for the next point to the right of his numbers, kHome + 1, given as an empty tile by hand
  // instead of read from the map.
  const auto move = [&] {
    goldWindows::tile({480, 320}, {kHome + 1, GOLD::TILE_TYPE::EMPTY});
    wait();
    EXPECT_TRUE(walk::tap<GoldenInfoLayer>("btn"));
    wait();
  };
  // The first attempt ends in the shop window, because he has no order. Buying gives him one for
  // 100 cash but does not move the base, so the move is asked for a second time.
  move();
  ASSERT_TRUE(walk::tap<CFastBuyLayer>("buy_use_btn"));
  ASSERT_TRUE(until([&] { return orders() == 1; })) << toast();
  EXPECT_EQ(KingData->BaseInfoData->cash, cash - 100);
  wait();
  move();
  EXPECT_TRUE(until([] { return gold::me()->pointId == kHome + 1; })) << toast();
}

TEST_F(GoldRoad, WindowsEndWithTheAreaAndItsLink) {
  ASSERT_TRUE(settle());
  GoldTasks tasks;
  // Runs the same course twice: first the player leaves by himself, then the server restarts under
  // him. Both must end in the city, with a base that is still there on the next entry.
  for (const bool lost : {false, true}) {
    // Piles up windows of the area, a single frame old, so that they are open when the area goes.
    // None may keep using data that ended with it.
    ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
    goldWindows::house(tile(kRival).linkId);
    goldWindows::countryArmy(tile(10909).linkId);
    goldWindows::open<CGoldContestLayer>();
    goldWindows::open<GoldShop>(tasks);
    goldWindows::selectArmy(tile(kRival));
    goldWindows::tile({300, 300}, tile(kHome));
    frame();
    lost ? game.restart(1) : SceneManager->popSceneWithLoading();
    ASSERT_TRUE(until(isShown<CMainCityLayer>)) << toast();
    wait();
    Logic->enterGoldWar({{"goldMineId", kArea}});
    ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); })) << toast();
    wait();
    EXPECT_TRUE(gold::me()) << "his base still stands";
  }
  // The server no longer answers the request to enter. The client has to give up and lead back to
  // the city instead of loading on.
  game.spoil("EnterGoldMine", "silence");
  Logic->enterGoldWarFromGold({{"goldMineId", 2}});
  EXPECT_TRUE(reach<CMainCityLayer>()) << "nobody is kept waiting";
}

TEST_F(GoldRoad, AGranaryFillsAnArmyUpForNothing) {
  constexpr int64_t kGranary = 12121;
  ASSERT_TRUE(settle());
  // A fight with the rival costs the army strength; without that there would be nothing to fill
  // up.
  ASSERT_TRUE(march(kRival));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; }) && later([] { return main() == gold::State::Waits; })) << toast();
  ASSERT_LT(gold::myArmy(1)->armyPercent, 100);
  // Noted after the first march has been paid for, so the comparison at the end covers the granary
  // alone.
  const int64_t points = KingData->BaseInfoData->actionPoint;
  goldWindows::tile({480, 320}, tile(kGranary));
  wait();
  ASSERT_TRUE(walk::tap<GoldenInfoLayer>("btn"));
  wait();
  ASSERT_TRUE(walk::tap<CSelectArmyLayer>("btn"));
  // The strength comes back when the army has reached the granary, so the wait spans the march.
  EXPECT_TRUE(later([] { return gold::myArmy(1)->armyPercent == 100; })) << toast();
  EXPECT_EQ(KingData->BaseInfoData->actionPoint, points);
}

TEST_F(GoldRoad, AWindowMayLeadOnToTheWorldMap) {
  ASSERT_TRUE(goThere(11001)) << "where gold is found";
  ASSERT_TRUE(until(isShown<CBigMap>));
  // Both globals must be null once the area is left, since code elsewhere can test them to learn
  // whether an area is open.
  EXPECT_FALSE(goldMineWar || goldMap);
  wait();
  SceneManager->popSceneWithLoading();
  EXPECT_TRUE(until(isShown<CMainCityLayer>));
}
}  // namespace qel::ui
