/*
 * Checks the server's time while a device clock jumps about. run() starts from the records the
 * last run left in kept, shows the clock's times to OwnTime one by one and saves its records
 * again, so successive calls in a test act as restarts of one game. Their order therefore matters.
 */
#include "standin/OwnTime.h"

#include <gtest/gtest.h>

#include "engine/Clock.h"

namespace {
constexpr int64_t kHour = 3600000, kDay = 24 * kHour, kBegin = 1700000000000;

/// A run of the server by a device whose clock shows one time after another; gives what the server's shows at last.
struct OwnTimeTest : testing::Test {
  ~OwnTimeTest() override { releaseClock(); }
  int64_t run(std::initializer_list<int64_t> shown) {
    releaseClock();
    holdClock(*shown.begin());
    OwnTime time;
    time.restore(kept);
    for (const auto now : shown) holdClock(now), time.follow();
    kept = time.records();
    return deviceTime();
  }
  Store::Records kept;
};

TEST_F(OwnTimeTest, GoesOnWhereAClockWasSetRight) {
  const int64_t month = 30 * kDay;
  // Set back from a month ahead, the time stands still, then gains the two hours from kHour to 3 *
  // kHour.
  EXPECT_EQ(run({kBegin, kBegin + month, kBegin + kHour, kBegin + 3 * kHour}), kBegin + month + 2 * kHour);
  const int64_t next = kBegin + 20 * kHour;
  // The lead was 30 days less one hour; after the night it is 30 whole days.
  EXPECT_EQ(run({next}), next + month) << "midnight is midnight, and the night has passed";
  EXPECT_EQ(run({next + kDay}), next + kDay + month);
}

TEST_F(OwnTimeTest, OneWrongHourIsOverAfterANight) {
  EXPECT_EQ(run({kBegin, kBegin + kHour, kBegin + 1000}), kBegin + kHour);
  EXPECT_GE(run({kBegin + 60000}), kBegin + kHour - 60000) << "started again at once";
  EXPECT_EQ(run({kBegin + 10 * kHour}), kBegin + 10 * kHour);
}

TEST_F(OwnTimeTest, AClockSetBackAndForthAddsNothing) {
  const int64_t month = 30 * kDay;
  EXPECT_EQ(run({kBegin, kBegin - month}), kBegin);
  EXPECT_EQ(run({kBegin + kHour}), kBegin + kHour) << "set right between two runs";
  OwnTime time;
  time.restore(kept);
  for (const int64_t set : {-month, month, -month, month}) forwardClock(set), time.follow();
  EXPECT_NEAR(double(deviceTime()), double(kBegin + kHour), 10);
  // The clock ends a month less a day behind, yet just the day counts.
  forwardClock(-month), time.follow(), forwardClock(kDay), time.follow();
  for (const int64_t set : {-month, month}) forwardClock(set), time.follow();
  EXPECT_NEAR(double(deviceTime()), double(kBegin + kHour + kDay), 10) << "a day that went by";
}

TEST_F(OwnTimeTest, AnOlderGameTellsTheTimeByItsNextMidnight) {
  kept = {{"player 28 guest1 Calendar", {{"midnight", kBegin + 9 * kDay}}}};
  // The recorded midnight lies one day ahead of the time: 9 - 1 = 8 days.
  EXPECT_EQ(run({kBegin}), kBegin + 8 * kDay);
}
}  // namespace
