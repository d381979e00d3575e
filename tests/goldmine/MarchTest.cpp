/*
 * Opens the windows from which a player sends armies, moves his base and spends items in the gold
 * mine, over data made by build, and taps them as he would. A case ends in what the window shows
 * or in the request it sends. Questions come up as a window of their own, which shown finds and
 * answer closes with yes or no.
 */
#include "game/Data/CBagData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/GoldMine/CGoldItemLayer.h"
#include "game/Ui/GoldMine/CGoldenArmyChangeLayer.h"
#include "game/Ui/GoldMine/CSelectArmyLayer.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/Ui/GoldMine/GoldenInfoLayer.h"
#include "game/Ui/GoldMine/GoldWindows.h"
#include "game/config/EntityName.h"
#include "support/GoldStage.h"
#include "walk/Shown.h"

namespace qel::ui {
using namespace GOLD;
using walk::shown;

struct GoldMarch : GoldStage {
  GoldMarch() {
    enter();
    // A global: set before a test runs and cleared in the destructor, so that it does not outlive
    // the scene it belongs to.
    goldWindows::layer = scene().add(make<PopWnd>());
  }
  ~GoldMarch() override { goldWindows::layer = nullptr; }
  static CTileData tile(int64_t id, int type = TILE_TYPE::EMPTY, int64_t link = 0) {
    CTileData tile;
    tile.id = id, tile.type = type, tile.linkId = link;
    return tile;
  }
  void bag(int64_t entId, int64_t num) {
    KingData->BagData->parse(Value{{"treasuryList", Value::list({Value{{"id", entId}, {"entId", entId}, {"itemCount", num}}})}}, 10068);
  }
  void answer(bool yes) { tap(*shown<CConfirmDialog>()->find(yes ? "YESbtn" : "NObtn")); }
};

// The way from the base at 10505 to 10809 takes 217 seconds, or 181 for the reserve. A running
// charm halves them to 108 and 90, a granary quarters them to 54 and 45, with fractions dropped; a
// charm whose end has passed changes nothing.
TEST_F(GoldMarch, TimesFollowWayArmyAndCharms) {
  struct Case {
    const char* what;
    CTileData target;
    int64_t charmEnd;
    const char *main, *reserve;
  };
  const Case cases[] = {
      {"three columns and four rows", tile(10809), 0, "03:37", "03:01"},
      {"with a speed charm", tile(10809), now + 60000, "01:48", "01:30"},
      {"with one that is over", tile(10809), now - 1, "03:37", "03:01"},
      {"to a granary", tile(10809, TILE_TYPE::FOOD), 0, "00:54", "00:45"},
      {"to the own base", tile(10505), 0, "00:00", "00:00"},
  };
  for (auto& each : cases) {
    build({{"buffList", Value::list({Value{{"id", 3}, {"endTime", each.charmEnd}}})}});
    const auto window = open(make<CSelectArmyLayer>(each.target));
    EXPECT_EQ(textOf(*window, "Army1", "timebkg", "info"), each.main) << each.what;
    EXPECT_EQ(textOf(*window, "Army3", "timebkg", "info"), each.reserve) << each.what;
    window->remove();
    tick();
  }
}

TEST_F(GoldMarch, SendsTheArmyOfTheRowOnce) {
  build({{"armyList", Value::list({army(4, 20, 3), army(1, 7, 1), army(3, 7, 3)})}});  // a guest's stands before it
  const auto window = open(make<CSelectArmyLayer>(tile(10809)));
  tap(*window, "Army3", "btn");
  // The request names the place, not the army's id, and is compared whole, so a further field
  // would fail the test.
  EXPECT_EQ(sent("ArmyOut"), (Value{{"pos", 3}, {"targetPointId", 10809}, {"goldMineId", 2}}));
  EXPECT_FALSE(window);
}

TEST_F(GoldMarch, ATileSaysWhatItIsAndWhatCanBeDone) {
  struct Case {
    CTileData tile;
    const char *name, *action;
  };
  build();
  // 10708 comes without a resId, so its window can give only the general name and offers nothing
  // to fetch.
  GoldMineWarData->parse(
      Value{{"goldMineId", 2}, {"enter", 1}, {"buffPoints", Value::list({Value{{"pointId", 10707}, {"resId", 3}}, Value{{"pointId", 10708}}})}}, 10688);
  const Case cases[] = {
      {tile(10909), "空地", "迁城"},
      {tile(10909, TILE_TYPE::MINE, 101), "金矿Lv.5", ""},
      {tile(10909, TILE_TYPE::COLLECT, 101), "金矿Lv.5采集点", "迁城"},
      {tile(10707, TILE_TYPE::BUFF, 10707), "神行符", "获取"},
      {tile(10708, TILE_TYPE::BUFF, 10708), "增益点", ""},
      {tile(10909, TILE_TYPE::FOOD, 1), "粮仓", "补兵"},
      {tile(10909, TILE_TYPE::FOOD_WALL, 1), "城墙", ""},
  };
  for (auto& each : cases) {
    const auto window = open(make<GoldenInfoLayer>(Vec2{10, 10}, each.tile));
    EXPECT_EQ(textOf(*window, "name"), each.name);
    EXPECT_EQ(named(*window, "btn1_Panel").visible() ? textOf(*window, "btn1_Panel", "title") : "", each.action) << each.name;
    window->remove();
    tick();
  }
}

TEST_F(GoldMarch, BuildingNextToARivalIsAskedFirst) {
  struct Case {
    const char* neighbour;
    int64_t userType, guildId;
    bool asked;
  };
  for (auto& each : {Case{"a rival", 0, 4, true}, Case{"a guild mate", 0, 9, false}, Case{"a brigand", 1, 0, false}}) {
    addUser({{"userId", 20}, {"userType", each.userType}, {"guildId", each.guildId}});
    // Point 10910 lies beside the target and belongs to the user of the case. User 999 on the
    // other side is not among the known users and must not count as a rival, or the question would
    // come up for the mate and the brigand too.
    GoldMineWarData->goldPoints.make(101)->fill(
        {{"points", Value::list({Value{{"pointId", 10910}, {"userId", 20}}, Value{{"pointId", 10908}, {"userId", 999}}})}}, 0);
    KingData->BaseInfoData->usrLv = 90;
    KingData->BaseInfoData->maxSceneId_1 = 9999;
    const auto window = open(make<GoldenInfoLayer>(Vec2{400, 300}, tile(10909, TILE_TYPE::COLLECT, 101)));
    tap(*window, "btn1_Panel", "btn");
    tick(20);
    EXPECT_EQ(walk::isShown<GoldenConflictLayer>(), each.asked) << each.neighbour;
    if (auto* conflict = shown<GoldenConflictLayer>()) tap(*conflict, "ok_btn");
    EXPECT_EQ(sent("BuildBase")["pointId"].num(), 10909) << each.neighbour;
  }
}

TEST_F(GoldMarch, EndingTheCoolDownCostsByItsTimeAndTheMoves) {
  struct Case {
    int64_t moves, seconds;
    const char* price;
  };
  // 150 seconds after two moves cost 10, half a minute with no move 5, and an hour after nine
  // moves 50.
  for (auto& each : {Case{2, 150, "10"}, Case{0, 30, "5"}, Case{9, 3600, "50"}}) {
    build({{"moveCityCD", now + each.seconds * 1000 + 22 * 22}});
    GoldMineWarData->moveNum = each.moves;
    const auto window = open(make<GoldenInfoLayer>(Vec2{400, 300}, tile(10909)));
    tap(*window, "btn3_Panel", "btn");
    settle();
    // Words on both sides of the price keep 5 from passing for 50.
    EXPECT_THAT(textOf(*shown<CConfirmDialog>(), "tipsinfo"), testing::HasSubstr(std::string("是否花费") + each.price + "元宝"));
    answer(true);
    EXPECT_EQ(sent("ClearMoveCityCD")["goldMineId"].num(), 2);
    tick(20);
  }
}

TEST_F(GoldMarch, ConscriptionOrdersAskBeforeTheyAreWasted) {
  struct Case {
    int64_t first, second;  // how the first and the other two armies are
    const char* said;
  };
  // Status 1 is at home, 2 on the march and 3 badly hurt. Armies in 2 or 3 gain nothing at once,
  // and each of the two kinds adds its own part to the question; with 1 throughout, the order is
  // used without asking.
  for (auto& each : {Case{1, 1, ""}, Case{3, 1, "重伤部队将在重伤状态结束后回血，是否继续使用？"}, Case{1, 2, "已出征部队无法享受回血效果，是否继续使用？"},
                     Case{3, 2, "已出征部队无法享受回血效果，重伤部队将在重伤状态结束后回血，是否继续使用？"}}) {
    build({{"armyList", Value::list({army(1, 7, 1, each.first), army(2, 7, 2, each.second), army(3, 7, 3, each.second)})}});
    bag(config::EntityName::xiaozhengbingling, 1);
    const auto window = open(make<CGoldItemLayer>());
    tap(*window, "listPanel", "btn");
    settle();
    EXPECT_EQ(walk::isShown<CConfirmDialog>() ? textOf(*shown<CConfirmDialog>(), "tipsinfo") : "", each.said);
    if (*each.said) answer(true);
    EXPECT_EQ(sent("UseItem")["entId"].num(), config::EntityName::xiaozhengbingling);
    window->remove();
    tick();
  }
  // With the only army on the march there is nothing to gain, so the item is refused instead of
  // asked about.
  build({{"armyList", Value::list({army(1, 7, 1, 2)})}});
  const auto window = open(make<CGoldItemLayer>());
  tap(*window, "listPanel", "btn");
  EXPECT_EQ(toast(), "您没有部队在据点中，无法使用该道具！");
}

TEST_F(GoldMarch, ArmiesAtHomeChangePlacesByADrag) {
  build({{"armyList", Value::list({army(1, 7, 1), army(2, 7, 2, 2), army(4, 999, 1)})}});
  const auto window = open(make<CGoldenArmyChangeLayer>(*GoldMineWarData->goldUsers.get(7)));
  const auto drag = [&](const char* from, const char* to) {
    const Vec2 start = named(*window, from).worldBox().middle(), end = named(*window, to).worldBox().middle();
    auto& touches = Director::get().touches();
    touches.began(1, start);
    touches.moved(1, end);
    touches.ended(1, end);
    tick();
  };
  drag("Army2_Panel", "Army1_Panel");  // is on the march
  drag("Army1_Panel", "Army3_Panel");
  tap(*window, "OK_btn");
  std::vector<int64_t> order;
  for (auto& id : sent("ChangeArmyPos")["posList"].items()) order.push_back(id.num());
  // Army 4 of user 999 stood in place 3 and has changed with army 1. Had the first drag counted,
  // the order would begin with 4, 1, 2. An empty place is sent as 0.
  EXPECT_EQ(order, (std::vector<int64_t>{4, 2, 1, 0, 0, 0}));
}
}  // namespace qel::ui
