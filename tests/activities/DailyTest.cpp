/*
 * Runs the daily pages and windows against a clock and a server that the test holds in its hands:
 * the wheel, the chests for points, the calendar, the tasks of the first days, stamina and the
 * pack of the day. Time moves by ticks or by setting now, and answers come when the test gives
 * them. So a push can overtake a reply, a midnight can fall into an open question and a claim can
 * stay unanswered. Claims are checked both ways: one goes out when it may, and a second doesn't
 * while the first is under way.
 */
#include "activities/Activities.h"
#include "engine/Storage.h"
#include "engine/widgets/Input.h"
#include "game/Tools/GameTime.h"
#include "game/Ui/Activities/CActivityLayer.h"
#include "game/Ui/Activities/CDailyActivity.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Activities/LuckyRollingLayer.h"
#include "game/Ui/Activities/sevenDayGuideActivities.h"
#include "game/Ui/Comm/GiftList.h"
#include "walk/Shown.h"

using testing::ElementsAre;

namespace qel::ui {
using DailyTest = ActivitiesTest;

TEST_F(DailyTest, TheWheelStopsAtThePrizeAndTellsItThen) {
  status({{"luckDraw", 2}});
  const auto centre = open(make<ChallengeActivities>());
  Node& tab = rowWith(named(*centre, "tagListView"), "幸运转盘");
  EXPECT_TRUE(lit(tab));
  // Place 4 is the one the draw will hit. It has no itemId, since it pays ingots.
  std::vector<Value> slots;
  for (int pos = 1; pos <= 8; pos++)
    slots.push_back(pos == 4 ? Value{{"pos", pos}, {"type", 2}} : Value{{"pos", pos}, {"type", 1}, {"itemId", 30010001}, {"itemNum", pos}});
  reply("GetLuckDrawView",
        {{"itemList", Value::list(slots)},
         {"leftFreeNum", 1},
         {"totalCash", 900},
         {"endDttm", now + 90000},
         {"serverList", Value::list({{{"id", 5}, {"userName", "马超"}, {"itemId", 0}, {"num", 9}}})}});
  settle();
  EXPECT_THAT(texts(*centre, "cost"), ElementsAre("0", "450"));

  tap(*centre, "roll_1_btn");
  // This touch comes while the first draw is out. sent() then takes the first request off the
  // record, so hasSent() can only see one that this touch added.
  Director::get().touches().tap(named(*centre, "roll_10_btn"));
  EXPECT_EQ(sent("GainLuckDrawAward")["gainNum"].num(), 1);
  EXPECT_FALSE(hasSent("GainLuckDrawAward")) << "one draw at a time";
  // The push overtakes the answer and already holds the player's own record, known by his useId.
  // Shown now it would give the prize away, so it is held back: the common list grows from 1 to 2
  // by the other player's record alone, and to 3 once the wheel stands.
  push("FlushCashAndRecord",
       {{"totalCash", 830},
        {"serverList", Value::list({{{"id", 8}, {"useId", KingData->BaseInfoData->userId.value()}, {"userName", "我"}, {"itemId", 0}, {"num", 70}},
                                    {{"id", 7}, {"useId", 50}, {"userName", "黄忠"}, {"itemId", 0}, {"num", 1}}})}});
  reply("GainLuckDrawAward",
        {{"resultList", Value::list({{{"pos", 4}, {"cashNum", 70}}})}, {"myList", Value::list({{{"id", 8}, {"userName", "我"}, {"itemId", 0}, {"num", 70}}})}});
  EXPECT_FALSE(lit(tab));
  auto& mine = dynamic_cast<ListView&>(named(*centre, "personalListView"));
  auto& all = dynamic_cast<ListView&>(named(*centre, "ALLListView"));
  EXPECT_EQ(all.count(), 2u);
  EXPECT_EQ(mine.count(), 0u);
  tick(200);
  EXPECT_TRUE(walk::isShown<GiftList>());
  EXPECT_EQ(toast(), "您在连连抽奖中获得了70元宝!");
  EXPECT_EQ(mine.count(), 1u);
  EXPECT_EQ(all.count(), 3u);
  Node& wheel = named(*centre, "wheel");
  // Eight places take 45 degrees each, so the fourth lies 3 * 45 = 135 from the first. With the
  // wheel's turn added it must be at the pointer, a little over 0 or a little under 360, hence the
  // smaller of the two distances. Half a place is 22.5, so a limit of 17 keeps the stop at least
  // 5.5 degrees off the border.
  const double end = std::fmod(wheel.rotation() + 45 * 3, 360);  // the prize's place, clockwise from the pointer
  EXPECT_LE(std::min(end, 360 - end), 17);
  // The picture is turned against the wheel by the same angle, so the two cancel out and the prize
  // stands upright at the stop.
  EXPECT_NEAR(std::fmod(wheel.rotation() + named(wheel, "item_4").rotation(), 360), 0, 0.1);
}

TEST_F(DailyTest, PointsOpenChestsAndTheBarTellsTheCity) {
  std::string some;
  const auto heard = eventManager->listen("ActivityFinish", [&](const Value& yes) { some = yes.text(); });
  const auto window = open(make<CActivityLayer>());
  // The argument is the isGain of the first chest, so one view serves for before and after its
  // claim.
  const auto view = [](int first) {
    return Value{
        {"numberList", Value::list({{{"activityId", 7}, {"num", 2}}, {{"activityId", 3}, {"num", 1}}})},
        {"awardList",
         Value::list(
             {{{"awardId", 1}, {"isGain", first}}, {{"awardId", 2}, {"isGain", 0}}, {{"awardId", 3}, {"isGain", 0}}, {{"awardId", 4}, {"isGain", 0}}})}};
  };
  reply("GetDailyActivityView", view(0));
  // The points of this view already reach the first chest, and the event says Y as long as it
  // waits. Among the tasks the finished one, 2/2, is far down in row 12.
  EXPECT_EQ(some, "Y");
  auto& tasks = dynamic_cast<ListView&>(named(*window, "taskListView"));
  EXPECT_EQ(texts(*tasks.row(0), "count")[0], "1/2") << "what was begun comes first";
  EXPECT_EQ(texts(*tasks.row(12), "count")[0], "2/2");
  settle();
  // The same kind of button does two things: out of reach it shows the contents and the points
  // needed, within reach it claims. After the claim the window asks for its view again, and with
  // the chest taken in that view the event says N.
  tap(*window, "reward2_panel", "btn");
  settle();
  EXPECT_EQ(texts(*walk::shown<GiftList>(), "get_tip")[0], "当活跃积分达到50可得到此奖励");
  walk::shown<GiftList>()->remove();
  tap(*window, "reward1_panel", "btn");
  EXPECT_EQ(sent("GetDailyActAward")["awardId"].num(), 1);
  reply("GetDailyActAward");
  reply("GetDailyActivityView", view(1));
  EXPECT_EQ(some, "N");
  // The listener holds a reference to the local string, so it has to go before the test returns.
  eventManager->ignore("ActivityFinish", heard);
}

TEST_F(DailyTest, TheCalendarBeginsTodayAndForgetsItsPointsAtMidnight) {
  const auto calendar = open(make<CDailyActivity>());
  // The type serves as the id too, and each activity lasts an hour. Two of the three begin today,
  // yet one begin time is shown: not every type the server sends gets a row.
  const auto act = [&](int type, int64_t start) { return Value{{"actId", type}, {"actType", type}, {"startDttm", start}, {"endDttm", start + 3600000}}; };
  const Value view{{"actList", Value::list({act(4, now), act(99, now), act(2, now + kDay)})}};
  const auto lights = [&] { return named(*calendar, "tab1", "redpoint").visible(); };
  reply("GetExtraActivityView", view);
  settle();
  const char* const names[] = {"周 一", "周 二", "周 三", "周 四", "周 五", "周 六", "周 日"};
  // weekday counts Monday as 1, so as an index from 0 it already points at tomorrow: on a Monday
  // names[1] is 周 二. The remainder leads a Sunday back to 周 一.
  const int today = GameTime().weekday;
  EXPECT_EQ(texts(named(*calendar, "tab1"), "title")[0], "今 日");
  EXPECT_EQ(texts(named(*calendar, "tab2"), "title")[0], names[today % 7]);
  EXPECT_EQ(texts(named(*calendar, "activityListView"), "begin").size(), 1u);
  EXPECT_TRUE(lights());
  // What was looked at is kept for each player and type, with the date as the value. Today's date
  // under these two keys puts the light out at the next view.
  for (int type : {1000, 4}) storage().set(std::to_string(KingData->BaseInfoData->userId) + "_DailyActClickToday_" + std::to_string(type), GameTime().date());
  push("GetExtraActivityViewRes", view);
  EXPECT_FALSE(lights());
  // A day later the stored dates are yesterday's, and activity 2 has moved into today without a
  // mark of its own, so the light returns.
  now += kDay;
  tick();
  push("GetExtraActivityViewRes", view);
  EXPECT_TRUE(lights());
  EXPECT_EQ(texts(named(*calendar, "tab2"), "title")[0], names[(today + 1) % 7]);
}

TEST_F(DailyTest, AFirstDaysTaskIsClaimedOnceAndASaleIsNoReward) {
  status({{"sevenDayActivity", 2}});
  const auto early = open(make<sevenDayGuideActivities>());
  early->remove();
  EXPECT_EQ(Logic->sevenDayActivity, 2) << "nobody knows yet whether something waits";
  const auto window = open(make<sevenDayGuideActivities>());
  // Both windows have asked by now, so two answers are due, and the data comes with the second.
  reply("GetSevenDayAwardView");
  // 1201 stands in both lists, and taken wins: once 1101 is claimed nothing counts as waiting and
  // the flag can fall to 1. With curDay 2 the third day is still shut.
  reply("GetSevenDayAwardView", {{"curDay", 2}, {"canGainList", Value::list({1101, 1103, 1201})}, {"haveGainList", Value::list({1201})}});
  settle();
  auto& days = dynamic_cast<ListView&>(named(*window, "tagListView"));
  EXPECT_TRUE(lit(*days.row(0)));
  tap(*days.row(2));
  EXPECT_EQ(toast(), "活动暂未开启！");
  tap(*days.row(0));
  auto& tasks = dynamic_cast<ListView&>(named(*window, "rewardListView"));
  EXPECT_EQ(tasks.count(), 3u);
  tap(*tasks.row(0), "get_btn");
  EXPECT_EQ(sent("GainSevenDayActivityAward")["id"].num(), 1101);
  reply("GainSevenDayActivityAward");
  EXPECT_EQ(tasks.count(), 2u);
  // 1103 can still be gained by the server's list, but the light is out: the row left with the
  // button for buying is a sale and doesn't count as a waiting reward.
  EXPECT_FALSE(lit(*days.row(0)));
  EXPECT_EQ(texts(named(*tasks.row(1), "get_btn"), "title")[0], "购买");
  window->remove();
  EXPECT_EQ(Logic->sevenDayActivity, 1);
}

TEST_F(DailyTest, NoWayLeadsToGoalsThatCountNoMore) {
  const auto window = open(make<sevenDayGuideActivities>());
  // Reads the goals of the tab that is open, then taps to the other, reads those and taps back.
  // Each call so begins on the same tab as the one before, which needs the tap to come after the
  // reading.
  const auto ways = [&](int64_t today) {  // of the first day's goals
    reply("GetSevenDayAwardView", {{"curDay", today}});
    settle();
    std::set<std::string> goals;
    for (const char* next : {"Btn_3", "Btn_1"}) {
      for (auto& row : dynamic_cast<ListView&>(named(*window, "rewardListView")).rows())
        if (named(*row, "goto_btn").visible()) goals.insert(texts(*row, "title")[0]);
      tap(*window, next);
    }
    // Without this push the next call would have no request to answer.
    push("VipEvent", {{"vipLv", 1}});  // a recharge counts at once: the window asks again
    return goals;
  };
  // The declarations run in order, so day 1 is answered before day 2. The second set is smaller by
  // just the goal for the day's first recharge, and on day 8 no goal shows a way.
  const auto first = ways(1), second = ways(2);
  EXPECT_TRUE(first.contains("当日首充"));
  EXPECT_FALSE(second.contains("当日首充")) << "it was for yesterday";
  EXPECT_EQ(second.size(), first.size() - 1);
  EXPECT_TRUE(ways(8).empty());
}

TEST_F(DailyTest, OfTwoClaimsTheFirstAnswerLeavesTheOthersButtonShut) {
  status({{"sevenDayActivity", 2}});
  const auto window = open(make<sevenDayGuideActivities>());
  reply("GetSevenDayAwardView", {{"curDay", 1}, {"canGainList", Value::list({1101, 1102})}});
  settle();
  auto& tasks = dynamic_cast<ListView&>(named(*window, "rewardListView"));
  // The button is looked up at each use, since an answer takes a row away and the rows below move
  // up.
  const auto button = [&](size_t row) { return Ref<Button>(dynamic_cast<Button*>(tasks.row(row)->find("get_btn"))); };
  tap(button(0));
  tap(button(1));
  // The first answer removes 1101, and 1102 moves up to row 0, where the button is open. Row 1
  // stays shut for the second claim, though another task has moved into it, and only the second
  // answer ends that.
  reply("GainSevenDayActivityAward");
  EXPECT_TRUE(button(0)->enabled());
  EXPECT_FALSE(button(1)->enabled()) << "the sale stands there by now";
  reply("GainSevenDayActivityAward");
  EXPECT_EQ(tasks.count(), 1u);
  EXPECT_TRUE(button(0)->enabled());
}

TEST_F(DailyTest, StaminaIsServedAtMealsAndThePackOfTheDayIsSoldOnce) {
  // Dividing and multiplying by a day cuts the time to midnight UTC. Four hours on it is noon in
  // UTC+8, the clock by which meals are served.
  now = 1700000000000 / kDay * kDay + 4 * 3600000 - 1000;  // a second before noon
  const auto centre = open(make<ChallengeActivities>());
  chooseTab(*centre, "青梅煮酒");
  // canGain alone doesn't open the meal: info_2 stands until the clock has passed noon, which the
  // 90 ticks see to.
  reply("GetHpAwardView", {{"canGain", 1}});
  EXPECT_TRUE(named(*centre, "info_2").visible());
  tick(90);
  EXPECT_TRUE(named(*centre, "info").visible());
  tap(*centre, "full_btn");
  reply("GainHpAward");
  EXPECT_TRUE(named(*centre, "info_1").visible());

  chooseTab(*centre, "每日购买");
  reply("GetDailyBuyEntId", {{"entId", 5}, {"buyTag", 0}});
  settle();
  tap(*centre, "buy_btn");
  settle();
  // Midnight falls into the open question, and the page behind it asks again and gets pack 6. YES
  // must still buy 5, and the refusal of that must leave 6 for sale.
  now += kDay;
  tick(60);
  reply("GetDailyBuyEntId", {{"entId", 6}, {"buyTag", 0}});
  tap(scene(), "YESbtn");
  settle();
  EXPECT_EQ(sent("BuyDailyItem")["entId"].num(), 5) << "the question was about yesterday's";
  refuse("BuyDailyItem", 65537);
  tap(*centre, "buy_btn");
  settle();
  tap(scene(), "YESbtn");
  settle();
  EXPECT_EQ(sent("BuyDailyItem")["entId"].num(), 6);
  reply("BuyDailyItem");
  EXPECT_TRUE(named(*centre, "got_mark").visible());
}

TEST_F(DailyTest, AClaimRefusedOrNeverAnsweredCanBeMadeAgain) {
  now = 1700000000000 / kDay * kDay + 4 * 3600000 + 1000;  // noon
  status({{"luckDraw", 2}, {"cdkeyStatus", 1}});
  // Goes through the life of one claim: it goes out, a press 100 ticks later is dropped, a refusal
  // frees the button, and so do 600 ticks without an answer. The last wait follows a request that
  // was sent again, so the time counts from that one.
  const auto tries = [&](const char* request, const std::function<void()>& press) {
    const auto goesOut = [&] {
      press();
      tick(2);
      // The request is taken off the record so that the next press is judged by its own. It stays
      // open for an answer, which refuse() relies on.
      const bool out = hasSent(request);
      if (out) sent(request);
      return out;
    };
    EXPECT_TRUE(goesOut()) << request;
    tick(100);
    EXPECT_FALSE(goesOut()) << request << " is under way";
    refuse(request, 1000);
    EXPECT_TRUE(goesOut()) << request << " was refused";
    tick(600);
    EXPECT_TRUE(goesOut()) << request << " was never answered";
  };
  // The pointer is kept over all the presses, so this suits only buttons that stay the same node
  // throughout.
  const auto taps = [](Node* button) { return [button] { Director::get().touches().tap(*button); }; };

  const auto centre = open(make<ChallengeActivities>());
  reply("GetLuckDrawView", {{"leftFreeNum", 1}, {"totalCash", 900}, {"endDttm", now + kDay}});
  settle();
  tries("GainLuckDrawAward", taps(centre->find("roll_1_btn")));
  chooseTab(*centre, "青梅煮酒");
  reply("GetHpAwardView", {{"canGain", 1}});
  tries("GainHpAward", taps(centre->find("full_btn")));
  chooseTab(*centre, "礼包兑换");
  // An empty code gets a toast from the page, so a text is set before the claim is tried.
  tap(*centre, "OK_btn");
  EXPECT_EQ(toast(), "兑换码不能为空！");
  dynamic_cast<Input&>(named(*centre, "TextField_1")).setText("ABC");
  tries("UseCDKey", taps(centre->find("OK_btn")));
  chooseTab(*centre, "每日购买");
  reply("GetDailyBuyEntId", {{"entId", 5}, {"buyTag", 0}});
  settle();
  // Buying passes through a question and takes two touches. A dropped press may bring up no
  // question, so YESbtn is looked for and left out if it isn't there.
  tries("BuyDailyItem", [&] {
    Director::get().touches().tap(named(*centre, "buy_btn"));
    settle();
    if (Node* yes = scene().find("YESbtn")) Director::get().touches().tap(*yes);
    settle();
  });
  centre->remove();

  const auto tasks = open(make<CActivityLayer>());
  reply(
      "GetDailyActivityView", {{"numberList", Value::list({{{"activityId", 7}, {"num", 5}}})}, {"awardList", Value::list({{{"awardId", 1}, {"isGain", 0}}})}});
  settle();
  tries("GetDailyActAward", taps(named(*tasks, "reward1_panel").find("btn")));
  tasks->remove();

  const auto days = open(make<sevenDayGuideActivities>());
  reply("GetSevenDayAwardView", {{"curDay", 1}, {"canGainList", Value::list({1101})}});
  settle();
  tries("GainSevenDayActivityAward", taps(days->find("get_btn")));
}

TEST_F(DailyTest, AChestIsClaimedOnceThoughItsNewViewIsLate) {
  const auto window = open(make<CActivityLayer>());
  reply(
      "GetDailyActivityView", {{"numberList", Value::list({{{"activityId", 7}, {"num", 5}}})}, {"awardList", Value::list({{{"awardId", 1}, {"isGain", 0}}})}});
  settle();
  tap(*window, "reward1_panel", "btn");
  // The view asked for after the claim is never answered here, so the last one known still has
  // isGain 0. The answer to the claim has to be enough to stop a second.
  sent("GetDailyActAward");
  reply("GetDailyActAward");
  tap(*window, "reward1_panel", "btn");
  EXPECT_FALSE(hasSent("GetDailyActAward"));
}
}  // namespace qel::ui
