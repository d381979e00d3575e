/*
 * Checks how times are read, worded and waited for, against a clock that stands still. The fixture
 * fixes the time zone, holds the clock, gives the tools a server time and publishes them in
 * qel::Tools, so that expected texts can be exact; its destructor takes back the tools and the
 * clock. Delayed calls and the countdown are driven by hand, through updater passes and director
 * frames.
 */
#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/widgets/Text.h"
#include "game/Tools/Helper.h"
#include "game/Tools/Tools.h"

namespace {
/// 2016-05-03 08:07:09 in a zone eight hours east.
constexpr int64_t kNow = 1462234029;

// The clock has to be held before the server time is set, because the tools count on from its
// reading at that moment: moved from 5000 to 5250, it puts them 250 ms past kNow.
struct TimeTest : testing::Test {
  std::shared_ptr<CTools> tools = std::make_shared<CTools>();
  TimeTest() {
    // The sign in TZ is reversed: CST-8 lies eight hours east of UTC. tzset makes the C library
    // take it over.
    setenv("TZ", "CST-8", 1);
    tzset();
    holdClock(5000);
    tools->setServerTime(kNow * 1000);
    qel::Tools = tools;
  }
  ~TimeTest() {
    qel::Tools = nullptr;
    releaseClock();
  }
};
}  // namespace

TEST_F(TimeTest, TheClockFollowsTheServer) {
  // Tools that were never given a server time answer with the local clock.
  EXPECT_EQ(CTools().getTime(), 5000);
  holdClock(5250);
  EXPECT_EQ(tools->getTime(), kNow * 1000 + 250);
  // Counts from now to the given moment, so a moment 250 ms past is negative.
  EXPECT_EQ(tools->getDuringTime(kNow * 1000), -250);
}

TEST_F(TimeTest, Durations) {
  // Fractions are cut, not rounded: 3725.6 is 1 h, 2 min and 5 s. toTimeHMS lets hours run past a
  // day (90000 s is 25 h), while toTimeDHMS names two full days without a clock part.
  const struct {
    Duration (*make)(double);
    double seconds;
    const char* text;
  } cases[] = {
      {TimeTexts::toTimeHMS, 3725.6, "01:02:05"},    {TimeTexts::toTimeHMS, 90000, "25:00:00"},
      {TimeTexts::toTimeHMS, 59.99, "00:00:59"},     {TimeTexts::toTimeHMS, -1, "0:0:0"},
      {TimeTexts::toTimeMS, 3725, "02:05"},          {TimeTexts::toTimeMS, -5, "0:0:0"},
      {TimeTexts::toTimeHM, 3725.5, "01:02"},        {TimeTexts::toTimeHM, -5, "0:0"},
      {TimeTexts::toTimeDHMS, 3600, "01:00:00"},     {TimeTexts::toTimeDHMS, 172800, "2天"},
      {TimeTexts::toTimeDHMS, 90061, "1天01:01:01"}, {TimeTexts::toTimeDHMS, -5, ""},
      {TimeTexts::toTimeDHM, 86400, "1天00:00"},     {TimeTexts::toTimeDHM, 3600, "01:00"},
  };
  for (auto& c : cases) EXPECT_EQ(c.make(c.seconds).text, c.text) << c.seconds;
  // 90061.5 is 86400 + 3600 + 60 + 1.5; unlike the text, the fields keep the half second.
  const auto d = TimeTexts::toTimeDHM(90061.5);
  EXPECT_EQ(std::tuple(d.days, d.hours, d.minutes, d.seconds), std::tuple(1, 1, 1, 1.5));
}

TEST_F(TimeTest, Dates) {
  EXPECT_EQ(TimeTexts::toDateString(kNow), "2016/05/03 08:07:09");
  EXPECT_EQ(TimeTexts::toDateStringMs2(kNow * 1000 + 999), "2016/05/03 08:07");
  EXPECT_EQ(TimeTexts::toDateString("text"), "");
  EXPECT_EQ(TimeTexts::toDateDMTimes(kNow), "05-03");
  EXPECT_EQ(TimeTexts::toDateHSMString(kNow), "08:07:09");
  EXPECT_EQ(TimeTexts::toDateHMString(-1), "0:0");

  const int64_t midnight = tools->todayZeroSeconds();
  EXPECT_EQ(TimeTexts::toDateString(midnight), "2016/05/03 00:00:00");
  EXPECT_EQ(tools->getTodayYHD(), "2016/05/03");
  EXPECT_TRUE(tools->isToday(midnight));
  // A day includes its first second and excludes the midnight that ends it.
  EXPECT_FALSE(tools->isToday(midnight - 1));
  EXPECT_FALSE(tools->isToday(midnight + 86400));
  EXPECT_EQ(CHelper::postWhen(kNow), "08:07");
  // Calendar days count, not spans of 24 hours: the second before midnight is already a day ago,
  // though little more than eight hours have gone by. 30 hours before midnight is 18:00 on 1 May,
  // two dates back.
  EXPECT_EQ(CHelper::postWhen(midnight - 1), "1天前");
  EXPECT_EQ(CHelper::postWhen(midnight - 30 * 3600), "2天前");
}

TEST_F(TimeTest, DelayedCallsCountPasses) {
  qel::updater = std::make_shared<CUpdater>();
  std::string calls;
  tools->doLater(2, [&] { calls += "b"; });
  tools->doLater(0, [&] { calls += "a"; });
  qel::updater->remove(tools->doLater(1, [&] { calls += "never"; }));
  // The call with delay 0 comes in the first pass, the one with delay 2 in the second, and the
  // removed one in none.
  for (int i = 0; i < 5; ++i) qel::updater->pass(), calls += ".";
  EXPECT_EQ(calls, "a.b....");
  qel::updater = nullptr;
}

TEST_F(TimeTest, ACountdownRunsOnItsLabel) {
  auto& director = Director::get();
  director.reset();
  director.replace(make<Scene>());
  director.frame(0);
  const auto label = director.running()->add(make<Text>());
  int64_t left = 3725000;
  int zeros = 0;
  // The time left is asked for through the first callback again and again, so changing the
  // variable steers the label. The last callback runs at zero and repeats until it calls stop,
  // here on its second run.
  auto countDown = CHelper::countDownAction(label, [&] { return left; }, {}, [&](CountDown& c) {
    if (++zeros == 2) c.stop();
  });
  EXPECT_EQ(label->text(), "01:02:05");
  left = 1000;
  director.frame(0.6f);
  EXPECT_EQ(label->text(), "00:00:01");
  left = -20;
  for (int i = 0; i < 5; ++i) director.frame(0.5f);
  EXPECT_EQ(label->text(), "00:00:00");
  EXPECT_EQ(zeros, 2);
  EXPECT_EQ(label->actionCount(), 0u);
  label->remove();
  // Stopping once more, with the label already out of the scene, must do no harm.
  countDown.stop();
  director.reset();
}
