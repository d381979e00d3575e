/*
 * Runs the gold mine layer against the small area below: enter parses the area into
 * GoldMineWarData and adds the layer, after which goldMap and goldMineWar stand for the tests to
 * use. Most tests then push a server message, run a tick and look at what became of the tiles,
 * players, troops and clashes. Others drive the layer itself by drags, touches and the guide's
 * steps. Logic, KingData and the guide's flags are global, so what one test leaves there meets the
 * next unless the fixture or the test sets it back.
 */
#include "engine/Files.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineMiniMapLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"
#include "game/Ui/Guide.h"
#include "support/Stage.h"

namespace qel::ui {
using namespace GOLD;
using testing::ElementsAre;

/// A small area of the player's country (8, country 3). Mine 201 lies at (9, 9); around it stand a rival of country 1 at (8, 8), a mate
/// of the player's guild 5 at (8, 9) and a lord without guild beside the rival, at (7, 8).
struct GoldMine : Stage {
  static constexpr int64_t kMe = 7, kRival = 11, kMate = 12, kLord = 13;
  GoldMine() {
    Files::addSearchPath("res");
    Logic = std::make_shared<CLogic>();
    KingData->BaseInfoData->parse(Value{{"userId", kMe}, {"userName", "孙策"}, {"countryId", 3}, {"guildId", 5}, {"usrLv", 40}});
    // The guide test sets this to 22 and takes back only BFreshGuide, so the fixture starts from 0
    // here.
    TutorialGuideID = 0;
  }
  ~GoldMine() override {
    Director::get().reset();
    Logic = nullptr;
  }

  // An army that stays at home, with status 1 and no times; the test of a march adds status 2, its
  // two points and its start and end.
  static Value army(int64_t id, int64_t owner, int64_t pos = 1) {
    return {{"id", id}, {"userId", owner}, {"pos", pos}, {"armyType", pos}, {"armyPercent", 100}, {"status", 1}, {"flag", 0}};
  }
  // The one army has ten times its owner's id, which is how the tests find it: kRival * 10 is army
  // 110.
  static Value user(int64_t id, int64_t point, int64_t country, int64_t guild) {
    return {{"userId", id},
            {"userName", "甲" + std::to_string(id)},
            {"userType", 0},
            {"pointId", point},
            {"countryId", country},
            {"guildId", guild},
            {"maxHeartNum", 4},
            {"heartNum", 1},
            {"armyList", Value::list({army(id * 10, id)})}};
  }
  // In a point's id the last two digits are the row and the two before them the column, so 20809
  // is (8, 9) behind the leading 2. The points 20808, 20809, 20708 and 20810 belong to mine 201;
  // 20810 is held by nobody and is where the player builds.
  Value area() const {
    const auto point = [](int64_t id, int64_t userId) { return Value{{"pointId", id}, {"userId", userId}}; };
    return {{"goldMineId", 8},
            {"sts", 0},
            {"goldUsers", Value::list({user(kRival, 20808, 1, 6), user(kMate, 20809, 3, 5), user(kLord, 20708, 1, 0)})},
            {"goldPoints", Value::list({{{"goldId", 201},
                                         {"pointIds", Value::list({20909})},
                                         {"points", Value::list({point(20808, kRival), point(20809, kMate), point(20708, kLord), point(20810, 0)})}}})},
            {"buffPoints", Value::list({{{"pointId", 20606}, {"resId", 1}}})}};
  }
  CGoldMineLayer& enter(const Value& body) {
    GoldMineWarData->parse(body, 10688);
    const auto layer = scene().add(make<CGoldMineLayer>());
    tick(80);
    return *layer;
  }
  static int tileAt(int64_t point, const char* layer) { return static_cast<TileMap&>(*goldMap).layer(layer)->id(goldMap->tilePosFromId(point)); }
  static int frameAt(int64_t point) { return tileAt(point, "frame"); }
};

TEST_F(GoldMine, PointsLieOnTheTilesOfTheMap) {
  enter(area());
  const auto& map = *goldMap;
  // The cell is not the pair in the id: (9, 7) lies on cell (16, 18). The ways there and back
  // therefore have to undo each other, for ids as well as for places on the map.
  EXPECT_EQ(map.tilePosFromId(20907), (Cell{16, 18}));
  for (int64_t point : {20101, 20907, 21717}) {
    EXPECT_EQ(map.idFromTilePos(map.tilePosFromId(point)), point);
    EXPECT_EQ(map.tilePosFromLocation(map.getTileCenterPosById(point)), map.tilePosFromId(point));
  }
  EXPECT_EQ(map.tilePosFromLocation({-5000, 0}).x, 0) << "the nearest tile outside of the map";
}

TEST_F(GoldMine, ABaseCoversWhatThePointIsAndUncoversItAgain) {
  enter(area());
  auto& tiles = goldMineWar->getTileManager();
  EXPECT_EQ(tiles.getTileData(20808).type, TILE_TYPE::PLAYER_BASE);
  EXPECT_EQ(tiles.getTileData(20606).type, TILE_TYPE::BUFF);
  EXPECT_FALSE(tiles.getTileData(20101));
  // The base had covered a point of mine 201. Once its owner is gone the point belongs to the mine
  // again, with the frame of an empty one, and his army 110 leaves with him.
  push("DelGoldUserMsg", {{"userId", kRival}});
  tick();
  EXPECT_EQ(tiles.getTileData(20808).type, TILE_TYPE::COLLECT);
  EXPECT_EQ(tiles.getTileData(20808).linkId, 201);
  EXPECT_EQ(frameAt(20808), MAP_GID::FRAME_EMPTY);
  EXPECT_FALSE(goldMineWar->getPlayer(kRival));
  EXPECT_FALSE(goldMineWar->getTroop(kRival * 10));
}

TEST_F(GoldMine, NeighboursOfOneMineClashUnlessTheyAreOfOneGuild) {
  enter(area());
  // Puts both points of a pair into one number: 2070820808 is 20708 beside 20808. The smaller id
  // stands first in the pairs expected here.
  const auto clashes = [] {
    std::vector<int64_t> first;
    for (auto& [pair, _] : goldMineWar->getGoldMine(201)->clashInfo) first.push_back(pair.first * 100000 + pair.second);
    return first;
  };
  // The lord and the rival are both of country 1 and clash all the same, since they share no
  // guild. The lord and the mate touch only at a corner and do not clash.
  EXPECT_THAT(clashes(), ElementsAre(2070820808, 2080820809));
  EXPECT_EQ(frameAt(20810), MAP_GID::FRAME_EMPTY);
  tick(80);
  EXPECT_EQ(frameAt(20809), MAP_GID::FRAME_CONFLICT) << "three seconds after the entry";
  push("BuildBaseMsg", {{"goldUser", user(kMe, 20810, 3, 5)}});
  tick();
  EXPECT_EQ(frameAt(20810), MAP_GID::FRAME_FRIEND) << "beside a mate";
  EXPECT_THAT(clashes(), ElementsAre(2070820808, 2080820809));
  // With guild 9 the player is no longer of the mate's guild, so the pair of 20809 and 20810 is
  // added. A push about the player also reaches BaseInfoData.
  push("GoldUser", {{"userId", kMe}, {"guildId", 9}});
  tick();
  EXPECT_THAT(clashes(), ElementsAre(2070820808, 2080820809, 2080920810));
  EXPECT_EQ(KingData->BaseInfoData->guildId, 9);
}

TEST_F(GoldMine, TheFirstBaseOpensTheAreaAndAMoveLeavesNoTrace) {
  enter(area());
  int told = 0;
  eventManager->listen("GoldMinePlayerMeDataUpdate", [&] { told++; });
  EXPECT_FALSE(GoldMineWarData->enter);
  // The player had no base here before, so this one sets enter and is announced once.
  push("BuildBaseMsg", {{"goldUser", user(kMe, 20810, 3, 5)}, {"moveNum", 0}});
  tick();
  EXPECT_TRUE(GoldMineWarData->enter);
  EXPECT_EQ(told, 1);
  push("BuildBaseMsg", {{"goldUser", user(kMe, 20101, 3, 5)}, {"moveNum", 1}});
  tick();
  EXPECT_EQ(GoldMineWarData->moveNum, 1);
  EXPECT_EQ(goldMineWar->getTileManager().getTileData(20810).type, TILE_TYPE::COLLECT);
  EXPECT_EQ(tileAt(20810, "building"), 0);
  EXPECT_EQ(tileAt(20101, "building"), MAP_GID::BASE_BUILDING);
  EXPECT_EQ(frameAt(20101), 0) << "no frame away from the mines";
}

TEST_F(GoldMine, ABaseIsShieldedWhileItIsProtected) {
  enter(area());
  // Counts the skeletons in the whole tree below a node. It is a std::function because a lambda
  // cannot call itself by its auto name.
  const std::function<int(Node&)> effects = [&](Node& below) {
    int count = dynamic_cast<Skeleton*>(&below) != nullptr;
    for (Node* child : below.childList()) count += effects(*child);
    return count;
  };
  const int before = effects(*goldMap);
  // 60 puts the shield up, 90 lengthens it without a second one, and 0 takes it down.
  for (const int64_t seconds : {60, 90, 0}) {  // an attack ends it early
    push("GoldUser", {{"userId", kRival}, {"protectTime", seconds ? Tools->getTime() + seconds * 1000 : 0}});
    tick();
    EXPECT_EQ(effects(*goldMap), before + (seconds > 0)) << seconds;
  }
}

/// A push may name somebody who has left, or who comes later.
TEST_F(GoldMine, WhoIsNotHereChangesNothing) {
  enter(area());
  push("ArmyOutMsg", {{"army", army(999, 99)}});
  push("ArmyOutArriveMsg", {{"src", {{"userId", 99}}}, {"to", {{"userId", 98}}}, {"buff", {{"pointId", 1}}}});
  push("DelUserArmyMsg", {{"userId", 99}, {"armyId", 1}});
  push("DelGoldUserMsg", {{"userId", 99}});
  push("CaijiPoint", {{"pointId", 20101}, {"userId", 99}});
  push("CaijiPoint", {{"pointId", 20810}, {"userId", 99}});
  push("ArmyOutBackArriveMsg", {{"army", army(999, 99)}});
  push("FastArmyOutMsg", {{"armyId", 999}});
  for (auto name : {"BuildBaseMsg", "ArmyOutMsg", "ArmyOutArriveMsg", "DelUserArmyMsg", "DelGoldUserMsg", "ArmyOutBackArriveMsg", "GoldUser", "GoldArmyInfo",
                    "ArmyOutBack", "FastArmyOutMsg", "BuffPoint", "CaijiPoint"})
    push(name);
  push("BuildBaseMsg", {{"goldUser", {{"userId", kLord}, {"pointId", 99999}}}});  // off the map
  tick(10);
  EXPECT_EQ(goldMineWar->getPlayers().size(), 3u);
  push("GoldUser", user(20, 20101, 3, 0));
  tick();
  EXPECT_EQ(goldMineWar->getPlayers().size(), 4u) << "only this one and a new base bring somebody";
}

TEST_F(GoldMine, AnArmyIsWhereTheServersTimesSay) {
  auto& layer = enter(area());
  push("BuildBaseMsg", {{"goldUser", user(kMe, 20810, 3, 5)}});
  tick();
  layer.jumpToBase(20810);
  Value out = army(kMe * 10, kMe);
  // One minute of ten has gone by, so the army stands at a tenth of its way.
  for (auto& [field, value] : std::initializer_list<std::pair<const char*, int64_t>>{
           {"status", 2}, {"sourcePointid", 20810}, {"pointId", 20808}, {"startTime", now - 60000}, {"endime", now + 540000}, {"fastNum", 0}, {"fastTime", 0}})
    out.set(field, value);
  push("ArmyOutMsg", {{"army", out}});
  tick();
  const auto troop = goldMineWar->getTroop(kMe * 10);
  const Vec2 from = goldMap->getTileCenterPosById(20810), to = goldMap->getTileCenterPosById(20808);
  // The part of the straight way that is behind the army. It needs an army on the march, since
  // getPos is null for one at home.
  const auto share = [&] { return double((*troop->getPos() - from).length() / (to - from).length()); };
  EXPECT_NEAR(share(), 0.1, 0.01);
  push("FastArmyOutMsg", {{"armyId", kMe * 10}});
  tick();
  EXPECT_NEAR(share(), 0.3, 0.01) << "two minutes of ten further";
  EXPECT_EQ(troop->getMoveType(), goldConstant::TroopMoveToType::ENEMY);
  troop->clickPanel();
  tick(20);
  const auto panel = opened<CPlayerTroopOperaLayer>(layer);
  tap(*panel, "faster_btn");
  EXPECT_EQ(sent("FastArmyOut")["type"].num(), 1);
  push("ArmyOutBackArriveMsg", {{"army", army(kMe * 10, kMe)}});
  tick();
  EXPECT_FALSE(troop->getPos());
}

/// In narrow and wide windows, and back from where a jump led beyond the bounds.
TEST_F(GoldMine, ADragReachesEveryCorner) {
  auto& layer = enter({{"goldMineId", 2}});
  for (int width : {960, 1387}) {
    Director::get().setWindow(width, 640);
    // way moves the map, so 10 to the right brings in the corner on the left. The 500 steps go on
    // past the bound, which has to stop the map with the corner still in view.
    for (const auto& [corner, way] : {std::pair<int64_t, Vec2>{10101, {10, 0}}, {12424, {-10, 0}}, {10124, {0, -10}}, {12401, {0, 10}}}) {
      layer.jumpToBase(11212);
      for (int i = 0; i < 500; i++) layer.checkBoundary(way);
      const Rect seen = goldMap->seen();
      EXPECT_TRUE(seen.contains(goldMap->getTileCenterPosById(corner))) << corner << " at " << width;
      layer.jumpToBase(corner);
      const Vec2 there = goldMap->position();
      // The jump may have put the map past its bounds; a step back inwards must still move it and
      // not be held.
      layer.checkBoundary(way * -1);
      EXPECT_FALSE(there == goldMap->position()) << "inwards from " << corner;
    }
  }
  goldMap->zoomTo(1.2f);
  layer.jumpToBase(10505);
  const Vec2 middle = goldMap->seen().middle(), wanted = goldMap->getTileCenterPosById(10505);
  EXPECT_NEAR(middle.x, wanted.x, 1);
  EXPECT_NEAR(middle.y, wanted.y, 1);
}

TEST_F(GoldMine, TheOverviewLeadsToAPoint) {
  auto& layer = enter(area());
  goldWindows::open<CGoldMineMiniMapLayer>(GoldMineWarData->oreType);
  tick(20);
  const auto window = opened<CGoldMineMiniMapLayer>(layer);
  for (int64_t point : {20101, 20907, 21717}) EXPECT_EQ(window->idFromTilePos(window->tilePosFromId(point)), point);
  const auto map = Ref<Node>(named(*window, "infoPanel").children().front().get());
  const Vec2 at = map->worldFromNode(window->getCenterPosAt(window->tilePosFromId(20404)));
  // Down and up at the same place make a tap; it closes the overview and sets the map's middle on
  // 20404.
  Director::get().touches().began(0, at);
  Director::get().touches().ended(0, at);
  tick();
  EXPECT_FALSE(opened<CGoldMineMiniMapLayer>(layer));
  EXPECT_EQ(goldMap->tilePosFromLocation(goldMap->seen().middle()), goldMap->tilePosFromId(20404));
}

TEST_F(GoldMine, TheGuidesScriptRunsThroughItsSteps) {
  BFreshGuide = true;
  TutorialGuideID = 22;
  auto& layer = enter({{"goldMineId", 16}, {"sts", -1}});
  EXPECT_EQ(goldMineWar->getPlayers().size(), 3u) << "the lords";
  layer.testFresh();
  EXPECT_EQ(goldMineWar->getPlayerMe()->troops.size(), 3u);
  layer.testFresh();
  layer.testFresh();
  const auto first = goldMineWar->getTroop(10001), third = goldMineWar->getTroop(10003);
  EXPECT_TRUE(first->isMarching());
  const auto plate = [&](const CPlayerTroop& army) {  // how far it hangs below
    layer.jumpToBase(20907);
    tick(2);
    return goldMap->worldFromNode(*army.getPos()).y - named(*goldMap, "typebkg").worldBox().middle().y;
  };
  const float below = plate(*first);
  // The number is the army's place, 1 for 10001. Its first arrival is at the brigand, who turns
  // into a chest, and the second is back home.
  layer.onArmyArrived(1);
  EXPECT_EQ(goldMineWar->getPlayer(111111)->data->sts, BRIGAND_STS::CHEST);
  EXPECT_EQ(sent("GainGuideItem")["type"].num(), 1);
  layer.onArmyArrived(1);
  EXPECT_FALSE(first->isMarching()) << "home";
  layer.testFresh(6);
  EXPECT_TRUE(third->isMarching());
  EXPECT_NEAR(plate(*third), below, 1) << "alone it has its name where the first had it";
  layer.onArmyArrived(3);
  EXPECT_FALSE(goldMineWar->getPlayer(111111));
  EXPECT_TRUE(third->isMarching());
  layer.onArmyArrived(3);
  EXPECT_FALSE(third->isMarching());
  BFreshGuide = false;
}

TEST_F(GoldMine, LeavingSaysSoOnce) {
  auto& layer = enter(area());
  layer.remove();
  tick();
  // sent takes the message out, so hasSent finds one only if it was sent twice.
  EXPECT_EQ(sent("ExitGoldMine")["goldMineId"].num(), 8);
  EXPECT_FALSE(hasSent("ExitGoldMine"));
  EXPECT_FALSE(goldMineWar);
  EXPECT_FALSE(goldMap);
}
}  // namespace qel::ui
