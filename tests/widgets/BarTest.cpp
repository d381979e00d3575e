/*
 * Runs a bar by hand-fed frames and logs the end of a run as a letter, so that order and repeats
 * show.
 */
#include "engine/widgets/Bar.h"

#include <gtest/gtest.h>

#include "engine/Director.h"

TEST(Bar, RunsToItsPercentageAndTellsTheEndOnceAlsoWhenTheNextRunTakesOver) {
  auto& director = Director::get();
  director.reset();
  director.push(make<Scene>());
  director.frame(0);
  const auto bar = director.running()->add(make<Bar>());
  std::string ended;
  bar->setPercent(0);
  bar->runTo(100, 1, [&] { ended += "a"; });
  director.frame(0.5f);
  EXPECT_FLOAT_EQ(bar->percent(), 50);
  // The first run is halfway; its handler is told at once, before the new run gets a frame.
  bar->runTo(10, 1, [&] {
    ended += "b";
    bar->runTo(20, 0.5f, [&] { ended += "c"; });
  });
  EXPECT_EQ(ended, "a");
  director.frame(2);
  EXPECT_FLOAT_EQ(bar->percent(), 10);
  EXPECT_EQ(ended, "ab");
  director.frame(2);
  director.frame(2);
  EXPECT_FLOAT_EQ(bar->percent(), 20);
  EXPECT_EQ(ended, "abc");
  director.reset();
}
