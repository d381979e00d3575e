/*
 * Walks through the window of presents: gifts for levels, the fund, the ladder that pays ingots
 * and the floors of the tower. The window shows no tab until three views are settled, so the tests
 * open it through one helper and set the flags in Logic before that. Where a page has a view of
 * its own it is answered next, and claims are followed until the flag in Logic tells what still
 * waits.
 */
#include "activities/Activities.h"
#include "game/Ui/Activities/LevelAwards.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "walk/Shown.h"

namespace qel::ui {
struct PresentsTest : ActivitiesTest {
  /// Opens the window once its three views are there; only gold mines have presents.
  Ref<PresentGiftActivities> openPresents() {
    const auto window = open(make<PresentGiftActivities>());
    EXPECT_EQ(dynamic_cast<ListView&>(named(*window, "tagListView")).count(), 0u);
    // The tabs wait for all three requests, and a refusal settles one as well as an answer does.
    // In the open type 5 are collected and step 1 is taken.
    reply("GetCashPresentView",
          {{"presentType", 1}, {"isOpen", 1}, {"nums", Value::list({Value{{"presentChildType", 12}, {"curNum", 5}, {"hasrwdIds", Value::list({1})}}})}});
    reply("GetCashPresentView", {{"presentType", 2}, {"isOpen", 0}});
    refuse("GetCashPresentView", 1000);
    settle();
    return window;
  }
  Node& row(Node& window, int place) { return *dynamic_cast<ListView&>(named(window, "infoListView")).row(size_t(place)); }
};

TEST_F(PresentsTest, GiftsForLevelsAreClaimedAndLeadOn) {
  status({{"levelAwardStatus", 1}});
  const auto window = openPresents();
  reply("GetLevelAwardView", {{"gainLevel", Value::list({10})}});
  settle();
  // At level 15 the gift for 15 can be claimed and leads, 20 has only a way to it, and the 10
  // already taken is down in row 13. After the claim row 0 keeps its place, and the flag is 0 as
  // no other gift waits.
  EXPECT_EQ(texts(row(*window, 0), "title")[0], "15级奖励");
  EXPECT_EQ(texts(row(*window, 1), "title")[0], "20级奖励");
  EXPECT_TRUE(named(row(*window, 1), "goto_btn").visible());
  EXPECT_TRUE(named(row(*window, 13), "got_mark").visible());
  tap(row(*window, 0), "get_btn");
  EXPECT_EQ(sent("GainLevelAward")["level"].num(), 15);
  reply("GainLevelAward");
  EXPECT_TRUE(named(row(*window, 0), "got_mark").visible());
  EXPECT_EQ(Logic->levelAwardStatus, 0);
}

TEST_F(PresentsTest, TheFundIsForNoblesAndPaysAtOnce) {
  status({{"growAwardStatus", 0}});
  const auto window = openPresents();
  chooseTab(*window, "成长基金");
  reply("GetGrowAwardView", {{"buyTag", 0}, {"sumNum", 29}});
  settle();
  EXPECT_FALSE(dynamic_cast<Button&>(named(row(*window, 0), "get_btn")).enabled());
  tap(*window, "main_btn");
  EXPECT_EQ(toast(), "贵族等级达到2级才能购买！");
  EXPECT_FALSE(hasSent("BuyGrowAward"));
  // The level is read at the tap, so raising it from 1 to 2 is enough and no new view is needed.
  KingData->BaseInfoData->vipLv = 2;
  tap(*window, "main_btn");
  reply("BuyGrowAward", {{"buyNum", 30}});
  settle();
  EXPECT_EQ(Logic->growAwardStatus, 3);
  // Both levels are below the king's 15. A claimed row stays where it is, so 13 is still in row 1.
  // The flag then is 2 and the tab stays lit, as the second page has a goal that the purchase
  // filled, from 29 to 30 of 30.
  for (const int level : {8, 13}) {
    tap(row(*window, level == 8 ? 0 : 1), "get_btn");
    EXPECT_EQ(sent("GainGrowCashAward")["level"].num(), level);
    reply("GainGrowCashAward");
  }
  EXPECT_EQ(Logic->growAwardStatus, 2);
  EXPECT_TRUE(lit(rowWith(named(*window, "tagListView"), "成长基金")));
  tap(*window, "pagePanel", "btn2");
  EXPECT_EQ(texts(row(*window, 1), "num")[0], "30/30");
}

TEST_F(PresentsTest, ALadderPaysIngots) {
  Logic->GoldCashStatus = 1;
  const auto window = openPresents();
  // Step 2 leads because step 1 is taken, with 5 of the 2 it needs. Once claimed it stays in row
  // 0, so step 3 is tapped in row 1. An empty answer serves there as well as a full one.
  EXPECT_EQ(texts(row(*window, 0), "num")[0], "5/2");
  tap(row(*window, 0), "get_btn");
  EXPECT_EQ(sent("RwdCashPresent"), (Value{{"presentType", 1}, {"presentChildType", 12}, {"id", 2}}));
  reply("RwdCashPresent", {{"presentType", 1}, {"presentChildType", 12}, {"id", 2}});
  EXPECT_EQ(Logic->GoldCashStatus, 1);  // the third waits
  tap(row(*window, 1), "get_btn");
  reply("RwdCashPresent");
  EXPECT_EQ(Logic->GoldCashStatus, 0);
}

TEST_F(PresentsTest, FloorsOfTheTowerStandWithoutATab) {
  PresentGiftActivities::notYetUsed();
  EXPECT_EQ(toast(), "暂未开放,敬请期待");
  KingData->BaseInfoData->towerStageId = 30;
  const auto window = openPresents();
  const auto page = open<Layer>(make<ToweFloorPanels>(*window));
  // Floor 30 is reached and 10 and 20 are taken, so the gift for 30 leads the list.
  reply("GetTowerStageAwardView", {{"gainStageId", Value::list({10, 20})}});
  settle();
  EXPECT_EQ(texts(*dynamic_cast<ListView&>(named(*page, "infoListView")).row(0), "title")[0], "30层奖励");
  EXPECT_THAT(texts(*page, "CD_time")[0], testing::StartsWith("剩余 4天"));
}
}  // namespace qel::ui
