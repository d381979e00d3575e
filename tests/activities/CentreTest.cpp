/*
 * Plays the server against the activity centre and the pages it opens, and checks what the player
 * sees, what is asked for and what becomes of the flags in Logic. A test sets the flags before it
 * opens the window, then answers the page's own request, and only after that reads or taps the
 * rows. sent() takes a request off the record, so a later look finds only a newer one. Claims are
 * followed through to Logic, because the red points of the tabs hang on the same flags.
 */
#include "activities/Activities.h"
#include "game/Ui/Activities/ActivitiesPanel.h"
#include "game/Ui/Activities/AwardPage.h"
#include "game/Ui/Activities/CSignIn.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Activities/OperatingActiveLayer.h"
#include "game/Ui/Comm/GiftList.h"
#include "walk/Shown.h"

namespace qel::ui {
using CentreTest = ActivitiesTest;

// A 2 lights the tab of the rebate and puts it right behind the sign-in, whose 1 waits too and
// whose page opens by itself. The recharge ranking has 3 and stays dark.
TEST_F(CentreTest, WhatWaitsComesFirstAndGoesOutOnceItIsClaimed) {
  status({{"totalConsume", 2}, {"signStatus", 1}, {"rechargeRank", 3}});
  const auto centre = open(make<ChallengeActivities>());
  Node& tabs = named(*centre, "tagListView");
  const auto titles = texts(tabs, "title");
  EXPECT_EQ(titles[0], "每日签到");
  EXPECT_EQ(titles[1], "消费返利");
  EXPECT_EQ(titles[2], "真武勇士");
  EXPECT_TRUE(walk::isShown<CSignIn>());
  Node& spent = rowWith(tabs, "消费返利");
  EXPECT_TRUE(lit(spent));
  EXPECT_FALSE(lit(rowWith(tabs, "充值排名")));

  // A refused view leaves the page with its tip and nothing else. Going to another tab and back
  // makes it ask again, which is why the answer below finds a request to go to.
  chooseTab(*centre, "消费返利");
  EXPECT_FALSE(walk::isShown<CSignIn>());
  refuse("GetTotalConsumeAct", 1000);
  EXPECT_TRUE(named(walk::shown<AwardPage>(), "none_tip").visible());
  chooseTab(*centre, "每日签到");
  chooseTab(*centre, "消费返利");
  // awardStatus 1 is a step already claimed. With 600 spent, 500 can be claimed, 1000 is out of
  // reach and 100 is done, so 500 has to stand in row 0 although it comes second in the answer.
  // The end is 90000 ms away, shown as 1 minute 30 seconds.
  const auto step = [](int need, int status) { return Value{{"needNum", need}, {"awardStatus", status}, {"awardList", items(30010001, 1)}}; };
  reply("GetTotalConsumeAct",
        {{"info", {{"totalNum", 600}, {"endDttm", now + 90000}, {"actId", 7}, {"awardList", Value::list({step(100, 1), step(500, 0), step(1000, 0)})}}}});
  settle();
  Node& list = named(*centre, "infoListView");
  const auto need = [](int ingots) { return "活动期间累计消费" + std::to_string(ingots) + "元宝，可领取"; };
  EXPECT_THAT(texts(list, "title"), testing::IsSupersetOf({need(500), need(1000), need(100)}));
  EXPECT_EQ(texts(*dynamic_cast<ListView&>(list).row(0), "title")[0], need(500));
  EXPECT_EQ(texts(*centre, "CD_time"), std::vector<std::string>{"剩余 0天0时1分30秒"});

  // The refusal must leave this same button usable, as the second tap goes to the node found
  // before it.
  Node& button = named(*dynamic_cast<ListView&>(list).row(0), "get_btn");
  tap(button);
  EXPECT_EQ(sent("GainTotalConsumeAward"), (Value{{"needNum", 500}, {"actId", 7}}));
  refuse("GainTotalConsumeAward", 1000);
  tap(button);
  reply("GainTotalConsumeAward");  // it needn't say what was claimed
  settle();
  // The claimed row keeps its place. With 1000 still out of reach nothing waits any more, so the
  // flag falls from 2 to 1 and the tab goes dark.
  EXPECT_TRUE(named(*dynamic_cast<ListView&>(list).row(0), "got_mark").visible());
  EXPECT_FALSE(lit(spent));
  EXPECT_EQ(Logic->totalConsume, 1);

  // The event makes the open page ask again without a tab being chosen. The new answer replaces
  // the steps instead of adding to them, so one row is left of three.
  push("VipEvent", {{"vipLv", 1}});
  reply("GetTotalConsumeAct", {{"info", {{"totalNum", 1000}, {"awardList", Value::list({step(1000, 0)})}}}});
  EXPECT_TRUE(named(*dynamic_cast<ListView&>(list).row(0), "get_btn").visible()) << "a recharge over the page counts at once";
  EXPECT_EQ(dynamic_cast<ListView&>(list).count(), 1u) << "the steps of an activity that is over are gone";
}

TEST_F(CentreTest, AChestOpensOnceEnoughDaysAreClaimed) {
  status({{"singleConsume", 2}});
  const auto centre = open(make<ChallengeActivities>());
  // Status 3 is a claimed day. Status 2 alone doesn't enable the button: day 2 has 300 of 300 and
  // can be claimed from row 0, day 3 in row 1 has only 20 of 300.
  const auto day = [](int count, int status, int total) {
    return Value{{"dateCount", count},
                 {"status", status},
                 {"total", total},
                 {"cash", 300},
                 {"dateStr", "1月" + std::to_string(count) + "日"},
                 {"itemList", items(30010001, 1)}};
  };
  reply("GetSingleDayConsumeView",
        {{"info",
          {{"todayCash", 20},
           {"bxStatux", 0},
           {"bxNeedNum", 2},
           {"bxItemList", items(30010007, 5)},
           {"awardList", Value::list({day(1, 3, 300), day(2, 2, 300), day(3, 2, 20), day(4, 1, 0)})}}}});
  settle();
  const auto chest = [&] {
    tap(*centre, "box_close");
    settle();
    return Ref<GiftList>(walk::shown<GiftList>());
  };
  // One claimed day against a bxNeedNum of 2 leaves one to go, and until then the chest shows its
  // contents without a button to take them.
  auto gifts = chest();
  EXPECT_FALSE(named(*gifts, "get_item").visible());
  EXPECT_EQ(texts(*gifts, "get_tip")[0], "已领取每日消费奖励1次，再领取1次可\n额外领取以上道具");
  gifts->remove();

  auto& list = dynamic_cast<ListView&>(named(*centre, "infoListView"));
  EXPECT_FALSE(dynamic_cast<Button&>(named(*list.row(1), "get_btn")).enabled());  // today's: not enough yet
  tap(*list.row(0), "get_btn");
  EXPECT_EQ(sent("GainSingleDayConsumeAward"), (Value{{"dateCount", 2}}));
  reply("GainSingleDayConsumeAward");
  EXPECT_EQ(Logic->singleConsume, 2);  // the chest waits
  // Two claimed days meet bxNeedNum. The chest goes out with the same request as a day, told apart
  // by dateCount 0, and the flag falls only when that is answered.
  gifts = chest();
  tap(*gifts, "get_item");
  EXPECT_EQ(sent("GainSingleDayConsumeAward")["dateCount"].num(), 0);
  reply("GainSingleDayConsumeAward");
  settle();
  EXPECT_EQ(Logic->singleConsume, 1);
  EXPECT_EQ(texts(*chest(), "get_tip")[0], "已领取");
}

TEST_F(CentreTest, ARankingPagesToItsEndAndShowsThePrizes) {
  status({{"consumeRank", 1}});
  const auto centre = open(make<ChallengeActivities>());
  const auto page = [](int from, int to) {
    Value rows = Value::list();
    for (int rank = from; rank <= to; rank++)
      rows.push({{"rankId", rank}, {"userName", "赵" + std::to_string(rank)}, {"iconId", "4"}, {"countryId", 3}, {"cashNum", 100 - rank}});
    return Value{{"info", {{"rankList", rows}}}};
  };
  // The ranking begins with page 0, but the pages asked for after it are 2 and 3.
  EXPECT_EQ(sent("GetConsumeRankAct")["pageNo"].num(), 0);
  Value first = page(1, 10)["info"];
  first.set("awardList", Value::list({Value{{"startRank", 1}, {"endRank", 3}, {"itemList", items(30010001, 9)}}}));
  first.set("myCash", 600);
  first.set("endDttm", now + 1000);
  reply("GetConsumeRankAct", {{"info", first}});
  settle();
  EXPECT_EQ(texts(*centre, "CD"), std::vector<std::string>{"剩余 0天0时0分1秒"});
  tick(60);
  EXPECT_EQ(texts(*centre, "CD"), std::vector<std::string>{"活动已经结束！"});
  auto& list = dynamic_cast<ListView&>(named(*centre, "ListView"));
  // Each jump to the end asks for one page more. Page 2 adds ranks 11 and 12 to the ten there are;
  // the last answer has no rankList, which leaves the count at 12 and brings the toast.
  for (const int number : {2, 3}) {
    list.jumpTo(100);
    settle();
    EXPECT_EQ(sent("GetConsumeRankAct")["pageNo"].num(), number);
    reply("GetConsumeRankAct", number == 2 ? page(11, 12) : Value{{"info", {{"myCash", 600}}}});
    settle();
  }
  EXPECT_EQ(list.count(), 12u);
  EXPECT_EQ(toast(), "已到达排行榜的最下页！");
  list.jumpTo(0);
  settle();
  // Row 1 is rank 2, inside the prize range from 1 to 3, so its box shows that range's 9 items.
  tap(*list.row(1), "box");
  settle();
  EXPECT_EQ(texts(*walk::shown<GiftList>(), "num"), std::vector<std::string>{"9"});
  walk::shown<GiftList>()->remove();
  centre->remove();
  EXPECT_EQ(Logic->consumeRank, 3);  // seen
}

TEST_F(CentreTest, ThePlayerIsFoundInTheTowersFirstWeek) {
  const auto centre = open(make<ChallengeActivities>());
  EXPECT_EQ(sent("GetTowerRank"), (Value{{"type", 2}, {"pageNo", 1}, {"countryId", 3}}));
  const auto page = [](int from, Value more) {
    Value rows = Value::list();
    for (int rank = from; rank < from + 10; rank++)
      rows.push({{"userInfo", {{"userId", rank}, {"rankId", rank}, {"icon", "4"}, {"countryId", 3}}}, {"towerNum", 100 - rank}});
    more.set("infoList", rows);
    more.set("sumPage", 3);
    more.set("myRank", 13);
    return more;
  };
  reply("GetTowerRank", page(1, {}));
  tap(*centre, "myrank_btn");
  // This page holds ranks 11 to 20 and takes the place of the first, so the count stays at 10.
  // Rank 13 is then in row 13 - 11 = 2.
  reply("GetTowerRankByName", page(11, {{"pageNo", 2}, {"targetRankId", 13}}));
  tick(60);
  auto& list = dynamic_cast<ListView&>(named(*centre, "ListView"));
  EXPECT_EQ(list.count(), 10u);
  EXPECT_TRUE(named(*list.row(2), "select_frame").visible());
  // The list now begins with page 2, so reaching its top asks for the page before it.
  list.jumpTo(0);
  settle();
  EXPECT_EQ(sent("GetTowerRank"), (Value{{"type", 2}, {"pageNo", 1}, {"countryId", 3}}));
}

TEST_F(CentreTest, PagesWithoutATabStandToo) {
  Logic->ActiviEntryStatus = 3;
  const auto centre = open(make<ChallengeActivities>());
  const auto hours = open<Layer>(make<ActivitiesPanel>(*centre));
  EXPECT_TRUE(Logic->IsCheckWar);
  hours->remove();
  EXPECT_EQ(Logic->ActiviEntryStatus, 0);

  const auto sale = open<Layer>(make<OperatingActiveLayer>(*centre, OperatingActiveLayer::HalfPrice));
  // Seven days at 80 ingots times the day, of which the first is bought. The page opens on curDay
  // 2, whose price is 160, and shows twice that as the price before.
  Value days = Value::list();
  for (int day = 1; day <= 7; day++) days.push({{"day", day}, {"buyTag", day == 1}, {"cash", 80 * day}, {"itemList", items(30010001, day)}});
  reply("GetHalfBuyView", {{"data", days}, {"curDay", 2}, {"activityId", 5}});
  settle();
  EXPECT_EQ(texts(*sale, "price_before")[0], "原价 320元宝");
  tap(*sale, "day1");
  EXPECT_EQ(toast(), "已抢购");
  // The purchase names the chosen day, so day 2 is chosen again after the look at day 1.
  tap(*sale, "day2");
  tap(*sale, "get_btn");
  EXPECT_EQ(sent("BuyHalfItem"), (Value{{"dayNum", 2}, {"activityId", 5}}));
  reply("BuyHalfItem", {{"dayNum", 2}});
  EXPECT_FALSE(named(*sale, "get_btn").visible());
}
}  // namespace qel::ui
