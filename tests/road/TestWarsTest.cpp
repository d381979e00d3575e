/*
 * Tests the room of a test war without a server: messages are pushed into the client as if they
 * had just been received. The visible buttons are gathered into one text and compared after each
 * change of members or status.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/War/CityWarInfo.h"
#include "game/Ui/War/CityWarList.h"
#include "game/Ui/War/TempWarEntry.h"
#include "road/Road.h"

namespace qel::ui {
struct TestWarsTest : Road {
  // The message is packed with the manager's current protocol and handed in as bytes, so unpacking
  // is tested too. `update` delivers it, and the frame lets the window react.
  void push(const std::string& name, const Value& body) {
    messageManager->onData(*CSockMessage(name, body).pack(messageManager->protocol()));
    messageManager->update();
    frame();
  }
  Value war(const Value::List& members, int status = 0) { return {{"status", status}, {"res", {{"citiName", "洛阳"}, {"warList", Value::list(members)}}}}; }
  std::string buttons() {
    // The names come in the order of this list, each followed by a space, so the expected texts
    // end in one.
    std::string shownOnes;
    for (const char* name : {"joinAttack_btn", "joinDefence_btn", "tip1", "start", "back_to", "quit", "close", "bkg2"})
      if (named(shown<CityWarInfo>(), name).visible()) shownOnes += std::string(name) + " ";
    return shownOnes;
  }
};

TEST_F(TestWarsTest, ARoomShowsWhatItsPlayerMayDo) {
  startOn<TempWarEntry>();
  // The player's id must be known before the window opens, because his place among the members
  // decides on the buttons.
  KingData->BaseInfoData->userId = 7;
  const Value me{{"userId", 7}, {"userName", "赵云"}, {"groupId", 1}, {"troopType", 3}, {"power", 100}},
      other{{"userId", 8}, {"userName", "张辽"}, {"groupId", 2}, {"power", 50}};
  Director::get().running()->add(make<CityWarInfo>(5, war({other}), false));
  EXPECT_EQ(buttons(), "joinAttack_btn joinDefence_btn ");
  push("TestJoinCityWarRes", war({me, other}));
  EXPECT_EQ(buttons(), "joinAttack_btn joinDefence_btn tip1 quit bkg2 ");
  // The members are the same; status 1 alone exchanges the hint for the way back to the battle.
  push("TestJoinCityWarRes", war({me, other}, 1));
  EXPECT_EQ(buttons(), "joinAttack_btn joinDefence_btn back_to quit bkg2 ");
  ASSERT_TRUE(reach<CityWarInfo>("joinAttack_btn"));
  frame();
  EXPECT_EQ(toast(), "您已经是进攻方的成员了!");

  Value sent;
  eventManager->listen("SendMessage", [&](const Value& message) { sent = message; });
  auto& list = dynamic_cast<ListView&>(named(shown<CityWarInfo>(), "attackPanel", "ListView"));
  ASSERT_TRUE(Director::get().touches().tap(*list.row(0)));
  frame();
  // A tap on his own row changes the troop: type 3 is the last, so the next is 1 again.
  EXPECT_EQ(sent["body"]["troopType"].num(), 1);

  // The window belongs to city 5, so the end of the war for city 6 must leave it open.
  push("TestColseCityWarRes", {{"cityId", 6}});
  EXPECT_TRUE(isShown<CityWarInfo>());
  push("TestColseCityWarRes", {{"cityId", 5}});
  EXPECT_FALSE(isShown<CityWarInfo>());
}
}  // namespace qel::ui
