/*
 * Pins when CUpdater calls its timers, by running passes by hand and recording the frame number
 * that each call receives. Frames count from 0 at the first pass after a timer was added. Further
 * tests change the timers from within a pass, let one throw, and destroy an object that still has
 * one.
 */
#include "game/Tools/Updater.h"

#include <gmock/gmock.h>

#include "engine/Clock.h"

using testing::ElementsAre;

namespace {
struct UpdaterTest : testing::Test {
  CUpdater updater;
  std::vector<int> frames;
  Ticker note{[this](int frame, int64_t) { frames.push_back(frame); }};

  // Forgets earlier calls first, so each expectation covers its own passes only.
  std::vector<int> after(int passes) {
    frames.clear();
    for (int i = 0; i < passes; ++i) updater.pass();
    return frames;
  }
};
}  // namespace

TEST_F(UpdaterTest, EachKindFiresOnItsPasses) {
  // A delay of 3 fires at frame 3, in the fourth pass. Negative and fractional delays below one
  // fire at frame 0.
  updater.once(note, 3);
  EXPECT_THAT(after(9), ElementsAre(3));
  updater.once(note, -2);
  updater.once(note, 0.7);
  EXPECT_THAT(after(9), ElementsAre(0, 0));
  // Fires at frame 0 and then on each fifth; it has no end, so it must be removed before the next
  // case.
  updater.continue_(note, 5);
  EXPECT_THAT(after(11), ElementsAre(0, 5, 10));
  updater.remove(note);
  updater.continue_(note, 0);
  EXPECT_THAT(after(2), ElementsAre(0, 1));
  updater.remove(note);
  // Fires at the end of each span of five passes, not at its start, and ends by itself after two
  // calls.
  updater.counter(note, 5, 2);
  EXPECT_THAT(after(20), ElementsAre(4, 9));
  // A limit of 2.5 allows a third call, as only two have been made before it.
  updater.counter(note, 1, 2.5);
  EXPECT_THAT(after(9), ElementsAre(0, 1, 2));
  updater.Tick(note, 0.1);
  EXPECT_THAT(after(10), ElementsAre(4, 9));
}

TEST_F(UpdaterTest, AnObjectCancelsAllOfItsTimersAndATimerItselfAlone) {
  const auto slow = updater.continue_(note, 10);
  updater.continue_(note, 5);
  // The handle cancels its own timer alone, while remove(note) further down ends whatever note
  // still has.
  updater.remove(slow);
  EXPECT_THAT(after(6), ElementsAre(0, 5));
  updater.counter(note, 2);
  updater.always(note);
  EXPECT_THAT(after(3), ElementsAre(0, 1, 2));
  updater.remove(note);
  EXPECT_THAT(after(3), ElementsAre());
  EXPECT_THROW(updater.always({}), std::invalid_argument);
}

TEST_F(UpdaterTest, APassMeetsWhatIsAddedAndSkipsWhatIsRemovedMeanwhile) {
  std::string calls;
  Ticker first, second = [&] { calls += "2"; }, third = [&] { calls += "3"; };
  // Changes the list while it is being run. In the first pass 1 removes itself and 2, so 2 is
  // skipped, and the newly added 3 is still reached; the second pass has only 3 left. The hundred
  // one-shots make the list grow under the running loop.
  first = [&] {
    calls += "1";
    updater.remove(first);
    updater.remove(second);
    for (int i = 0; i < 100; ++i) updater.once([] {});
    updater.always(third);
  };
  updater.always(first);
  updater.always(second);
  updater.pass();
  updater.pass();
  EXPECT_EQ(calls, "133");
}

TEST_F(UpdaterTest, AFailingUpdateEndsAloneAndAOneShotIsNotRepeated) {
  int failures = 0;
  // An exception must neither keep note from its calls nor bring the one-shot back in the second
  // pass.
  updater.once([&] {
    ++failures;
    throw std::runtime_error("x");
  });
  updater.always(note);
  EXPECT_THAT(after(2), ElementsAre(0, 1));
  EXPECT_EQ(failures, 1);
}

TEST_F(UpdaterTest, AllCallsOfAPassGetOneTimeAndObjectsEndWithTheirTimers) {
  struct Object : Updating {
    std::vector<int64_t> times;
    void update(int, int64_t nowMs) override {
      times.push_back(nowMs);
      // Moves the clock within the pass: if each call read it anew, the second object would get
      // 1005 instead of 1000.
      holdClock(nowMs + 5);
    }
  };
  holdClock(1000);
  auto one = std::make_unique<Object>(), two = std::make_unique<Object>();
  updater.always(*one);
  updater.counter(*two, 1);
  updater.pass();
  EXPECT_THAT(one->times, ElementsAre(1000));
  EXPECT_THAT(two->times, ElementsAre(1000));
  // Destroying the object ends its timer, with no remove beforehand.
  one.reset();
  updater.pass();
  EXPECT_THAT(two->times, ElementsAre(1000, 1005));
  releaseClock();
}

TEST(Updater, Numbers) {
  EXPECT_EQ(CUpdater::mod(0, 5), std::pair(0.0, 0.0));
  // The remainder comes first, then the quotient: 7 = 2 * 3 + 1.
  EXPECT_EQ(CUpdater::mod(7, 3), std::pair(1.0, 2.0));
  EXPECT_EQ(CUpdater::framePerSec(), 36);
}
