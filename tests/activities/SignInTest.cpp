/*
 * Checks the monthly sign-in, the gifts of the first seven days and an award that waits to be
 * taken, in the present windows and in the older ones. Both kinds live on the same requests, so
 * the older are given the same views. The calendars take the day from now, so a test that needs a
 * certain day sets it and ticks before the view comes in.
 */
#include "activities/Activities.h"
#include "game/Data/CModelData.h"
#include "game/Ui/Activities/CActivityAwardView.h"
#include "game/Ui/Activities/OldSevenDays.h"
#include "game/Ui/Activities/OldSignIn.h"
#include "game/Ui/Activities/PageWindow.h"
#include "walk/Shown.h"

namespace qel::ui {
using SignInTest = ActivitiesTest;

TEST_F(SignInTest, TodaysCellSignsInAndOthersTellWhatTheyBring) {
  status({{"signStatus", 1}});
  const auto window = open(make<signView>());
  auto& list = dynamic_cast<ListView&>(named(*window, "dateListView"));
  reply("GetSignData", {{"signNum", 30}, {"isGain", 0}});
  // Ten seconds before a month ends in the game's calendar, and after it
  for (auto& [at, days] : {std::pair{1709135990000, 28}, {1714492790000, 30}, {1714492810000, 31}}) {
    // The last two times are 20 seconds apart, on either side of midnight in UTC+8, so April's 30
    // cells turn into May's 31 with the next view.
    now = at;
    tick();
    push("GetSignDataRes", {{"signNum", 5}, {"isGain", 0}});
    settle();
    EXPECT_EQ(list.count(), size_t(days));
  }
  // With signNum 5 five days are signed and today's cell is row 5, counted from 0. Row 4 sends
  // nothing. After the answer isGain 1 closes the day, so row 6 can't sign in either.
  tap(*list.row(4));
  EXPECT_FALSE(hasSent("GainSignAward"));
  settle();
  tap(*list.row(5));
  sent("GainSignAward");
  reply("GainSignAward", {{"signNum", 6}, {"isGain", 1}});
  settle();
  EXPECT_TRUE(named(*list.row(5), "got_mark").visible());
  EXPECT_EQ(Logic->signStatus, 0);
  tap(*list.row(6));
  EXPECT_FALSE(hasSent("GainSignAward"));
}

TEST_F(SignInTest, ALoginGiftIsClaimedOnItsDay) {
  const auto window = open(make<sevenDayGiftView>());
  // A day's status is 3 when claimed, 4 when missed, 2 when open and 1 when still to come. Day 3
  // is the one open, which makes the flag 1.
  reply("GetSevenDayGiftView", {{"dayStatus", Value::list({3, 4, 2, 1, 1, 1, 1})},
                                {"currentDay", 3},
                                {"dropPackIds", "40050001,40050002,40050003,40050004,40050005,40050006,40050007"}});
  settle();
  EXPECT_EQ(Logic->getActiviStatus()["sevenDaySignStatus"].num(), 1);
  for (auto& [day, says] : {std::pair{"day1", "奖励已领取！"}, {"day2", "活动已过期！"}, {"day5", "活动还未开启！"}}) {
    tap(*window, day);
    EXPECT_EQ(toast(), says);
  }
  // The button follows the chosen day: day 5 was tapped last and shuts it, so day 3 is chosen
  // before the claim.
  EXPECT_FALSE(dynamic_cast<Button&>(named(*window, "get_btn")).enabled());
  tap(*window, "day3");
  tap(*window, "get_btn");
  EXPECT_EQ(sent("GainSevenDayAward")["day"].num(), 3);
  // The 9 is a status unlike the four above. The day must count as claimed all the same, and with
  // no day open the flag falls to 0.
  reply("GainSevenDayAward", {{"dayStatus", Value::list({3, 4, 9, 1, 1, 1, 1})}});
  EXPECT_TRUE(named(*window, "got_mark").visible()) << "whatever a newer server says of the day";
  EXPECT_EQ(Logic->getActiviStatus()["sevenDaySignStatus"].num(), 0);
}

TEST_F(SignInTest, AnAwardThatWaitsIsTakenOnce) {
  Logic->GetAwardActivityStatus = 1;
  auto window = open(make<CActivityAwardView>());
  reply("GetAllAwardActivity", {{"activityList", Value::list({Value{{"actId", 4}, {"actName", "维护补偿"}, {"itemList", items(30010001, 3)}}})}});
  settle();
  EXPECT_EQ(texts(*window, "title")[0], "维护补偿");
  tap(*window, "get_item");
  EXPECT_EQ(sent("GainActivityAward")["actId"].num(), 4);
  reply("GainActivityAward", {{"status", 0}});
  EXPECT_TRUE(named(*window, "got_frame").visible());
  EXPECT_EQ(Logic->GetAwardActivity(), 0);
  window->remove();
  window = open(make<CActivityAwardView>());
  reply("GetAllAwardActivity");
  settle();
  // An answer without a list leaves nothing to take, and the same button closes the window. The
  // Ref tells it by being empty.
  tap(*window, "get_item");
  EXPECT_FALSE(window);
}

TEST_F(SignInTest, TheOlderWindowsStandToo) {
  const auto gifts = open(make<CSevenDayGift>());
  reply("GetSevenDayGiftView", {{"dayStatus", Value::list({3, 4, 2, 1, 1, 1, 1})},
                                {"currentDay", 3},
                                {"dropPackIds", "40050001,40050002,40050003,40050004,40050005,40050006,40050007"}});
  settle();
  EXPECT_EQ(texts(named(*gifts, "Button_get"), "title")[0], "可领取");
  gifts->remove();

  now = 1709135990000, tick();  // the 28th, of which the 27th was missed
  const auto calendar = open(make<CSignInLayer>());
  // signDay holds a bit for each signed day. Bit 5 stands for the 26th, so the bit isn't the day's
  // own number.
  const Value view{{"signNum", 1}, {"isGain", 0}, {"signDay", 1 << 5}, {"buLingNum", 3}};  // only the 26th
  reply("GetSignData", view);
  settle();
  auto& days = dynamic_cast<ListView&>(named(*calendar, "ListView_1"));
  EXPECT_EQ(days.count(), 29u);
  days.jumpTo(100);
  settle();
  // Rows count from 0, so row 26 is the 27th. The detail sends nothing yet: its button leads to a
  // window with the price, and the button there makes the request with the missed day's number.
  tap(*days.row(26));
  settle();
  Node& detail = *walk::shown<CSignInDetailLayer>();
  EXPECT_EQ(texts(named(detail, "Button_normalget"), "title")[0], "补领");
  tap(detail, "Button_normalget");
  settle();
  EXPECT_EQ(texts(*walk::shown<CReSign>(), "Text_cost")[0], "补签花费：20");
  tap(walk::shown<CReSign>(), "Button_resign");
  EXPECT_EQ(sent("GainSignAward")["signDay"].num(), 27);
}
}  // namespace qel::ui
