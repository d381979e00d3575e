// What the player has gained is told once, whatever else is open, with the stand-in server at the other end.
#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/CGetItemTips.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/MainCity/Fight/CDailyInfo.h"
#include "game/Ui/MainCity/Missions/MissionLayer.h"
#include "road/InCity.h"

namespace qel::ui {
struct GainsTest : InCity {
  // Counts the lines of gains now listed, which is how both tests tell whether something was
  // announced.
  static size_t lines() { return CGetItemTips::tips().size(); }
};

TEST_F(GainsTest, AChestOverTheMissionsTellsWhatWasInIt) {
  constexpr int64_t kChest = 30020003;
  play();
  // The chest is given on the server's side and then told to the client, so that the mission about
  // it can be claimed.
  auto& me = game.players().back();
  me.gain(kChest);
  me.tell();
  rest(200);
  show<MissionLayer>("Mission");
  // Finds the button anew at each call instead of holding on to a node of the window.
  const auto claim = [] { return shown<MissionLayer>()->find("get_btn"); };
  ASSERT_TRUE(claim()->shown());
  ASSERT_TRUE(Director::get().touches().tap(*claim()));
  rest();
  EXPECT_EQ(lines(), 0u) << "the mission said what it brings";

  show<CBag>("Bag");
  auto& bag = *shown<CBag>();
  // Uses one chest through the bag's own method. The bag wants the id of the entry, not the kind
  // of item, so the entry is looked up by kChest first.
  bag.use(bag, dynamic_cast<Button&>(named(bag, "btn1")), KingData->BagData->getItemByEntId(kChest)->id, 1);
  EXPECT_TRUE(until([] { return lines() == 1; })) << toast();
}

TEST_F(GainsTest, ASweptInstanceTellsWhatItBrought) {
  play();
  // The window is built by hand with none of 3 fights used, so the sweep still has tries to spend.
  shown<CMainCityLayer>()->add(make<CDailyInfo>(Value{{"actTypeRiskId", 1}, {"num", 0}, {"maxPkNum", 3}, {"curActRiskId", 10003}}), Level::Window);
  rest();
  tap(shown<CDailyInfo>(), "btn_1");  // he has won it
  tap(shown<CDailyInfo>(), "ALLClean_btn");
  EXPECT_GT(lines(), 0u) << toast();
}
}  // namespace qel::ui
