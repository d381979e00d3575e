#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/GoldMine/CGoldContestLayer.h"
#include "game/Ui/GoldMine/CGoldCountryInfoLayer.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldenHouseInfoLayer.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"
#include "game/Ui/GoldMine/CSelectArmyLayer.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/Ui/GoldMine/GoldenInfoLayer.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "road/Road.h"

namespace qel::ui {
/// In a mining area with the server at the other end.
struct GoldRoad : Road {
  static constexpr int64_t kArea = 3, kHome = 11515, kRival = 11514;
  void SetUp() override {
    game.begin({{"quiet", 1}, {"countryId", 3}});
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough());
    Logic->enterGoldWar({{"goldMineId", kArea}});
    ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); }));
    wait();
  }
  void wait(int frames = 60) {
    while (frames--) frame();
  }
  static CTileData tile(int64_t point) { return goldMineWar->getTileManager().getTileData(point); }
  bool settle() {
    goldWindows::tile({480, 320}, tile(kHome));
    wait();
    if (!walk::tap<GoldenInfoLayer>("btn")) return false;
    wait();
    return walk::tap<GoldenConflictLayer>("ok_btn") && until([] { return gold::me() != nullptr; });
  }
  bool march(int64_t point) {
    goldWindows::selectArmy(tile(point));
    wait();
    return walk::tap<CSelectArmyLayer>("btn");
  }
  /// Presses a button of the panel over the main army on its march.
  bool orders(const char* button) {
    if (!walk::tap<CGoldMineLayer>("army1")) return false;
    wait();
    const bool pressed = walk::tap<CPlayerTroopOperaLayer>(button);
    wait(20);
    return pressed;
  }
  static gold::State main() { return gold::stateOf(*gold::myArmy(1)); }
};

TEST_F(GoldRoad, AVictoryIsReportedWatchedAndLeadsBack) {
  ASSERT_TRUE(settle());
  EXPECT_TRUE(KingData->BaseInfoData->goldId == kArea);
  ASSERT_TRUE(march(kRival));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  Node& point = *shown<CGoldMineLayer>()->find("PK_btn")->find("red_point");
  ASSERT_TRUE(until([&] { return point.visible(); })) << "the battle has begun";
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  auto& list = dynamic_cast<ListView&>(*shown<CGoldenPKnewsLayer>()->find("myListView"));
  const Ref<Node> live = list.row(0);
  EXPECT_TRUE(live->find("barbkg")->visible());
  ASSERT_TRUE(until([&] { return !live; })) << "it ends by itself";
  ASSERT_TRUE(walk::tap<CGoldenPKnewsLayer>("close_btn"));
  ASSERT_TRUE(until([] { return main() == gold::State::Waits; })) << "the army is home";
  wait();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  auto& reports = dynamic_cast<ListView&>(*shown<CGoldenPKnewsLayer>()->find("myListView"));
  const auto watch = [&](Node& row) {
    Node* replay = row.find("playback_btn");
    if (!replay || !replay->visible()) return false;
    reports.jumpTo(100 * float(reports.indexOf(row)) / float(reports.count() - 1));
    wait(5);
    return Director::get().touches().tap(*replay) == replay;
  };
  ASSERT_TRUE(std::any_of(reports.rows().begin(), reports.rows().end(), [&](auto& row) { return watch(*row); }));
  ASSERT_TRUE(until(isShown<CCombat>)) << toast();
  ASSERT_TRUE(until([] { return isShown<CCombatResultPVP>(); }));
  wait(120);
  ASSERT_TRUE(walk::tap<CCombatResultPVP>("back_btn"));
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); })) << toast();
  EXPECT_TRUE(gold::me()) << "his base still stands";
}

TEST_F(GoldRoad, TheContestBeginsMovesAndEndsInRankings) {
  auto& layer = *shown<CGoldMineLayer>();
  Node& bar = *layer.find("barPanel");
  ASSERT_TRUE(until([&] { return bar.visible(); }));
  const auto gold = [&] { return dynamic_cast<Text&>(*bar.find("data_1")).text(); };
  const std::string before = gold();
  ASSERT_TRUE(until([&] { return gold() != before; }));
  auto& task = dynamic_cast<Button&>(*layer.find("openPanel")->find("btn"));
  Director::get().touches().tap(task);
  Director::get().touches().tap(task);
  wait();
  EXPECT_EQ(toast().find("操作失败"), std::string::npos) << "a second claim would be refused";
  ASSERT_TRUE(until([] { return GoldMineWarData->sts == 1; }) || until([] { return GoldMineWarData->sts == 1; }));
  wait();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("view_btn"));
  wait();
  ASSERT_TRUE(walk::tap<CGoldContestLayer>("player_rank_btn"));
  wait();
  EXPECT_EQ(dynamic_cast<ListView&>(*shown<CGoldMinePersonalRank>()->find("playerListview")).count(), 10u);
}

TEST_F(GoldRoad, AGuildJoinedHereBringsItsReportsAndHearsCalls) {
  ASSERT_TRUE(settle());
  goldWindows::house(tile(kRival).linkId);
  wait();
  ASSERT_TRUE(walk::tap<CGoldenHouseInfoLayer>("union_btn"));
  ASSERT_TRUE(until([] { return KingData->BaseInfoData->guildId != 0; })) << toast();
  if (auto* house = shown<CGoldenHouseInfoLayer>()) house->remove();
  wait();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("PK_btn"));
  wait();
  ASSERT_TRUE(walk::tap<CGoldenPKnewsLayer>("btn_friends"));
  wait();
  EXPECT_GT(dynamic_cast<ListView&>(*shown<CGoldenPKnewsLayer>()->find("guildListView")).count(), 0u);
  shown<CGoldenPKnewsLayer>()->remove();
  ASSERT_TRUE(walk::tap<CGoldMineLayer>("invite_btn"));
  wait();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("btn_collect"));
  auto& calls = dynamic_cast<ListView&>(*shown<GoldenUnionInviteLayer>()->find("CollectPanel"));
  const size_t before = calls.count();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("ok_btn"));
  EXPECT_TRUE(until([&] { return calls.count() == before + 1; })) << toast();
}

TEST_F(GoldRoad, ACallLeadsToTheCallersAreaAndShowsHisBase) {
  goldWindows::open<GoldenUnionInviteLayer>(Value(kArea));
  wait();
  ASSERT_TRUE(walk::tap<GoldenUnionInviteLayer>("btn_collect"));
  wait(5);
  Director::get().touches().tap(*dynamic_cast<ListView&>(*shown<GoldenUnionInviteLayer>()->find("CollectPanel")).row(0)->find("goto_btn"));
  ASSERT_TRUE(until(isShown<CConfirmDialog>)) << toast();
  wait();
  ASSERT_TRUE(walk::tap<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(until([] { return GoldMineWarData->goldMineId && GoldMineWarData->goldMineId != kArea && isShown<CGoldMineLayer>(); }));
  const auto caller = gold::user(Logic->enterGoldMineData["userId"].num());
  ASSERT_TRUE(caller);
  const Vec2 base = goldMap->worldFromNode(goldMap->getTileCenterPosById(caller->pointId));
  EXPECT_NEAR(base.x, Director::get().visibleSize().w / 2, 1);
  EXPECT_NEAR(base.y, Director::get().visibleSize().h / 2, 1);
}

TEST_F(GoldRoad, AnArmyThatACampDroveOffIsHurtForAWhile) {
  constexpr int64_t kCamp = 10909;
  for (int64_t beside = kCamp + 1; !gold::me(); beside++) {  // the first free point
    buildBase(beside);
    wait(10);
  }
  ASSERT_TRUE(march(kCamp));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  ASSERT_TRUE(until([] { return main() == gold::State::Hurt; }));
  EXPECT_EQ(dynamic_cast<Bar&>(*shown<CGoldMineLayer>()->find("army1")->find("LoadingBar")).percent(), 0);
  ASSERT_TRUE(until([] { return gold::myArmy(1)->status == GOLD::ARMY_STATUS::REST; })) << "asked for when its time was up";
  wait();
  EXPECT_EQ(dynamic_cast<Bar&>(*shown<CGoldMineLayer>()->find("army1")->find("LoadingBar")).percent(), 50);
}

TEST_F(GoldRoad, ALongMarchIsCalledBackOrSpeededUp) {
  constexpr int64_t kCamp = 10909;
  ASSERT_TRUE(settle());
  const auto& me = *KingData->BaseInfoData;
  const int64_t points = me.actionPoint, cash = me.cash;
  ASSERT_TRUE(march(kCamp));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  EXPECT_EQ(me.actionPoint, points - 10);
  wait(10 * 45);
  ASSERT_TRUE(orders("quit_btn"));
  EXPECT_EQ(gold::myArmy(1)->pointId, kHome) << toast();
  EXPECT_EQ(me.actionPoint, points - 7) << "a part comes back";
  ASSERT_TRUE(orders("quit_btn"));
  EXPECT_EQ(main(), gold::State::Waits) << "home at once";
  EXPECT_EQ(me.cash, cash - 20);

  ASSERT_TRUE(march(kCamp));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; })) << toast();
  const int64_t arrival = gold::myArmy(1)->endime;
  ASSERT_TRUE(orders("faster_btn"));
  EXPECT_EQ(gold::myArmy(1)->endime, arrival - 120000);
  ASSERT_TRUE(orders("quit_btn"));
  EXPECT_EQ(toast(), "部队已行军超过2分钟，不可撤回！");
}

TEST_F(GoldRoad, AnArmyFillsUpAtTheGranaryAndIsCalledHomeFromACamp) {
  constexpr int64_t kGranary = 12121, kOwnCamp = 11616;
  ASSERT_TRUE(settle());
  ASSERT_TRUE(march(kRival));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; }) && until([] { return main() == gold::State::Waits; })) << toast();
  ASSERT_LT(gold::myArmy(1)->armyPercent, 100);
  const int64_t points = KingData->BaseInfoData->actionPoint;
  goldWindows::tile({480, 320}, tile(kGranary));
  wait();
  ASSERT_TRUE(walk::tap<GoldenInfoLayer>("btn"));
  wait();
  ASSERT_TRUE(walk::tap<CSelectArmyLayer>("btn"));
  ASSERT_TRUE(until([] { return gold::myArmy(1)->armyPercent == 100; })) << toast();
  ASSERT_TRUE(orders("quit_btn"));
  ASSERT_TRUE(march(kOwnCamp));
  ASSERT_TRUE(until([] { return main() == gold::State::Guards; })) << toast();
  goldWindows::countryArmy(tile(kOwnCamp).linkId);
  wait();
  ASSERT_TRUE(walk::tap<CGoldCountryInfoLayer>("backbtn"));
  wait();
  ASSERT_TRUE(walk::tap<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(until([] { return main() == gold::State::Marches; }) && until([] { return main() == gold::State::Waits; })) << toast();
  EXPECT_EQ(KingData->BaseInfoData->actionPoint, points) << "the way to friends is free";
}

TEST_F(GoldRoad, ALostLinkAndAWayElsewhereEndTheArea) {
  game.restart(1000);
  ASSERT_TRUE(until(isShown<CMainCityLayer>)) << toast();
  EXPECT_FALSE(goldMineWar || goldMap);
  Logic->enterGoldWar({{"goldMineId", kArea}});
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); })) << toast();
  ASSERT_TRUE(goThere(11001)) << "from a window that says where gold is found";
  ASSERT_TRUE(until(isShown<CBigMap>));
  EXPECT_FALSE(goldMineWar || goldMap);
  wait();
  SceneManager->popSceneWithLoading();
  EXPECT_TRUE(until(isShown<CMainCityLayer>));
}
}  // namespace qel::ui
