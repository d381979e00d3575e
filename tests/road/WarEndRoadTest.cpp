/*
 * Fights whole battles from the city to the result and back again. Time is pushed on faster than
 * the frames alone would do it, then the result, the ranking and the way home are checked.
 */
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGPersonalRank.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/ChatCombat.h"
#include "road/Road.h"

namespace qel::ui {
struct WarEndRoadTest : Road {
  /// Three minutes pass faster than they are played.
  bool isOver() {
    // 800 frames of 300 ms are 240 seconds, more than the three minutes of a battle. A battle that
    // never ends thus fails instead of hanging.
    for (int i = 0; i < 800 && !isShown<CGVGWarResult>(); i++) {
      now += 300;
      frame();
    }
    return isShown<CGVGWarResult>();
  }
};

TEST_F(WarEndRoadTest, ABattleEndsInItsResultAndTheWayOutLeadsHome) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  // The second battle starts where the first one ended, so anything left over from the first would
  // show.
  for (const int64_t cityId : {19, 22}) {
    messageManager->sendProtocol("TestStartCityWar", {{"cityId", cityId}});
    for (int i = 0; i < 20; i++) frame();
    Logic->enterGVGBattle(cityId);
    ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
    EXPECT_TRUE(isShown<ChatCombat>());
    ASSERT_TRUE(isOver()) << cityId;
    EXPECT_GT(dynamic_cast<ListView&>(named(shown<ChatCombat>(), "ListView")).count(), 0u) << "his side has talked";
    EXPECT_GT(WarData->GVGWarData.WarRecordRes->record->winKillNum, 0);
    for (int i = 0; i < 20; i++) frame();
    ASSERT_TRUE(walk::tap<CGVGWarResult>("ALLdata_btn"));
    // The list is looked at only when the window is there; its rows may come later.
    ASSERT_TRUE(until([] { return isShown<CGVGPersonalRank>() && dynamic_cast<ListView&>(named(shown<CGVGPersonalRank>(), "playerListview")).count() > 0; }));
    shown<CGVGPersonalRank>()->remove();
    ASSERT_TRUE(walk::tap<CGVGWarResult>("back_btn"));
    ASSERT_TRUE(until(isShown<CMainCityLayer>));
    EXPECT_EQ(GVGCommander, nullptr);
  }
}
}  // namespace qel::ui
