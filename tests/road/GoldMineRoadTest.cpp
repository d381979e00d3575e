/*
 * Plays a mining area over the map itself: a base is built next to a rival, three armies march
 * out, and the way back is taken. Orders go to the server, and the tests then wait until the
 * client's data or windows show the outcome. Both tests enter through the server choice and wait
 * for the loading layer to go before they touch the map. The second one checks which pictures are
 * loaded once the world map has returned.
 */
#include "game/Data/CGoldWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/Ui/GoldMine/GoldenInfoLayer.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "road/Road.h"

namespace qel::ui {
/// The mine's map and windows with the server that plays an area.
struct GoldMineRoadTest : Road {
  static constexpr int64_t kHome = 11515, kRival = 11514, kCharm = 11717, kOwnCamp = 11616;
  void rest(int frames = 40) {
    while (frames-- > 0) frame();
  }
  // Begins and ends a touch at the same point, so it counts as a tap and not as a drag of the map.
  void tapMiddle() {
    const Size screen = Director::get().visibleSize();
    Director::get().touches().began(0, {screen.w / 2, screen.h / 2});
    Director::get().touches().ended(0, {screen.w / 2, screen.h / 2});
    rest();
  }
  // Troops are keyed by user id times ten plus type: user 2003 has his second army under 20032.
  // The player and the troop are dereferenced unchecked, so call this only after his base has been
  // entered.
  static CPlayerTroop& army(int type) { return *goldMineWar->getPlayerMe()->troops[goldMineWar->getPlayerMe()->data->userId * 10 + type]; }
};

TEST_F(GoldMineRoadTest, APlayerBuildsBesideARivalAndSendsHisArmies) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  Logic->enterGoldWar({{"goldMineId", 3}});
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !shown<CGoldLoadLayer>(); }));
  auto& mine = *shown<CGoldMineLayer>();
  // Brings the chosen point to the middle of the screen, which is where the tap lands.
  mine.jumpToBase(kHome);
  tapMiddle();
  ASSERT_TRUE(isShown<GoldenInfoLayer>());
  Director::get().touches().tap(named(shown<GoldenInfoLayer>(), "btn1_Panel", "btn"));
  rest();
  ASSERT_TRUE(isShown<GoldenConflictLayer>()) << "a rival stands beside";
  ASSERT_TRUE(walk::tap<GoldenConflictLayer>("ok_btn"));
  ASSERT_TRUE(until([] { return GoldMineWarData->enter > 0; })) << toast();

  int pos = 0;
  // The position rises with each target: army 1 goes to the rival, 2 to the charm, 3 to the camp
  // of his own side. The checks below rely on this order.
  for (int64_t target : {kRival, kCharm, kOwnCamp}) messageManager->sendProtocol("ArmyOut", {{"pos", ++pos}, {"targetPointId", target}, {"goldMineId", 3}});
  rest(10);
  for (int type = 1; type <= 3; type++) EXPECT_TRUE(army(type).isMarching()) << type << toast();
  EXPECT_EQ(army(3).getMoveType(), goldConstant::TroopMoveToType::FRIEND);
  const auto rival = goldMineWar->getPlayer(goldMineWar->getTileManager().getTileData(kRival).linkId);
  // Has to be read before the armies arrive, as the fight is expected to raise it.
  const int64_t damage = rival->data->heartNum;
  ASSERT_TRUE(later([] { return !army(1).isMarching() && !army(2).isMarching() && !army(3).isMarching(); }));
  EXPECT_GT(rival->data->heartNum, damage);
  EXPECT_TRUE(goldMineWar->getPlayerMe()->data->buffList.size()) << "the charm";
  // The charm has been taken from the map, while its effect is in the player's list.
  EXPECT_EQ(goldMineWar->getBuff(kCharm)->data->resId, 0);
  EXPECT_EQ(army(3).data->flag, 1) << "guards the camp";
  EXPECT_EQ(army(1).data->flag, 0);

  SceneManager->popSceneWithLoading();
  EXPECT_TRUE(until(isShown<CMainCityLayer>));
}

TEST_F(GoldMineRoadTest, TheMapHasItsPicturesThoughTheWayBackWasRefusedItsData) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  ASSERT_TRUE(until(isShown<CBigMap>));
  Logic->enterGoldWar({{"goldMineId", 3}});
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !shown<CGoldLoadLayer>(); }));
  // Set before the scene is left, so that the request made on the way back meets the error. The
  // world map must come up with its own pictures all the same, and those of the mine must be gone.
  game.spoil("GetGoldMine", "error 1000");
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(until(isShown<CBigMap>));
  EXPECT_TRUE(frames::loaded("WW_bigMap"));
  EXPECT_FALSE(frames::loaded("GVG_G_bkg"));
}
}  // namespace qel::ui
