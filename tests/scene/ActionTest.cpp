/*
 * Tests the actions that move, turn, blink and remove nodes. Each test gets a new scene with one
 * node, runs an action on it and draws frames of chosen length, so results can be worked out
 * exactly. `calls` counts how often a step of the kind made by `count` was reached.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/widgets/Image.h"

namespace {
struct ActionTest : testing::Test {
  Director& director = Director::get();
  Ref<Node> node;
  int calls = 0;
  ActionTest() {
    director.reset();
    director.push(make<Scene>());
    // A frame without length brings the pushed scene to the front, so that `running()` finds it
    // before the node is added.
    director.frame(0);
    node = director.running()->add(make<Node>());
  }
  ~ActionTest() override { director.reset(); }
  Action count() {
    return act::call([this] { calls++; });
  }
};
}  // namespace

TEST_F(ActionTest, LeftOverTimeGoesToTheNextStep) {
  // Of the 1.5 seconds the first move takes one and the call none. The remaining half goes to the
  // second move, hence {10, 5} after a single frame.
  node->run(act::sequence({act::moveBy(1, {10, 0}), count(), act::moveBy(1, {0, 10}), count()}));
  director.frame(1.5f);
  EXPECT_EQ(node->position(), (Vec2{10, 5}));
  EXPECT_EQ(calls, 1);
  director.frame(10);
  EXPECT_EQ(node->position(), (Vec2{10, 10}));
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(node->actionCount(), 0u);
}

TEST_F(ActionTest, RelativeMovesAddUpAndHaveAWayBack) {
  node->run(act::moveBy(1, {10, 0}));
  // Both run at once on the same node. At half time the move has given x = 5, and the jump is at
  // its full height of 20.
  node->run(act::jumpBy(1, {0, 0}, 20, 1));
  director.frame(0.5f);
  EXPECT_EQ(node->position(), (Vec2{5, 20}));
  director.frame(0.5f);
  EXPECT_NEAR(node->position().y, 0, 0.001);
  // Three steps of a second each lead there and, reversed, back. After six seconds the node is at
  // x = 10 again, where it began.
  const auto way = act::sequence({act::moveBy(1, {5, 5}), act::curveBy(1, {1, 9}, {2, 8}, {30, 0}), act::rotateBy(1, 90)});
  node->run(act::sequence({way, way.reverse()}));
  director.frame(3);
  EXPECT_FLOAT_EQ(node->rotation(), 90);
  director.frame(3);
  EXPECT_NEAR(node->position().x, 10, 0.001);
  // A move to a fixed place doesn't know where it started, so it can't be turned round.
  EXPECT_THROW(act::moveTo(1, {}).reverse(), std::logic_error);
}

TEST_F(ActionTest, RepeatsCountEveryRound) {
  node->run(act::repeat(act::sequence({act::delay(0.1f), count()}), 5));
  // 0.35 seconds hold three full rounds of 0.1. The long frame that follows may add just the two
  // that are missing.
  director.frame(0.35f);
  EXPECT_EQ(calls, 3);
  director.frame(1);
  EXPECT_EQ(calls, 5);
  // The 7 is the tag by which the endless action is stopped below. Two frames add one call each to
  // the five from before.
  node->run(act::forever(count()), 7);
  director.frame(1);
  director.frame(1);
  EXPECT_EQ(calls, 7) << "a loop that takes no time runs once a frame";
  node->stopAction(7);
  EXPECT_EQ(node->actionCount(), 0u);
}

TEST_F(ActionTest, BlinkingLeavesTheVisibleFlagAloneAndEndsShown) {
  // The blinking is once cut off while the node is hidden and once played to its end; both times
  // the node must be drawn again.
  for (const bool cut : {true, false}) {
    node->run(act::blink(1, 2));
    director.frame(0.1f);
    EXPECT_FALSE(node->drawn());
    EXPECT_TRUE(node->visible());
    cut ? node->stopActions() : director.frame(2);
    EXPECT_TRUE(node->drawn());
  }
}

TEST_F(ActionTest, EasingBendsTheWayNotItsEnds) {
  struct Case {
    const char* name;
    Action (*ease)(Action);
    bool slowStart;
  };
  for (const auto& [name, ease, slowStart] :
       {Case{"in", [](Action a) { return act::easeIn(a, 2); }, true}, Case{"out", [](Action a) { return act::easeOut(a, 2); }, false},
        Case{"sine in", act::sineIn, true}, Case{"sine out", act::sineOut, false}, Case{"expo out", act::expoOut, false}}) {
    // Easing has to bend a sequence as a whole. Were each half bent for itself, the node would
    // stand at 5 after half the time, and the nested case with a slow start would fail.
    for (const bool nested : {false, true}) {
      node->setPosition({0, 0});
      const auto way = nested ? act::sequence({act::moveBy(0.5f, {5, 0}), act::moveBy(0.5f, {5, 0})}) : act::moveBy(1, {10, 0});
      node->run(ease(way));
      director.frame(0.5f);
      EXPECT_EQ(node->position().x < 5, slowStart) << name;
      director.frame(0.5f);
      EXPECT_NEAR(node->position().x, 10, 0.001) << name;
    }
  }
}

TEST_F(ActionTest, ANodeMayRemoveItselfAndSpeedCounts) {
  // At triple speed a frame of one second counts as three, enough for the delay of 2.9. The tenth
  // left over may not reach the call behind the removal.
  director.speed = 3;
  node->run(act::sequence({act::delay(2.9f), act::removeSelf(), count()}));
  director.frame(1);
  EXPECT_FALSE(node);
  EXPECT_EQ(calls, 0);
  // One more frame shows that nothing still holds on to the removed node.
  director.frame(1);
}

TEST_F(ActionTest, ANodeStartedAnewIsNoFaster) {
  node->run(act::delay(1));
  node->stopActions();
  // If the stopped run had left the node entered twice, it would be moved twice per frame and
  // stand at 10 instead of 5.
  node->run(act::moveBy(1, {10, 0}));
  director.frame(0.5f);
  EXPECT_EQ(node->position(), (Vec2{5, 0}));
}

TEST_F(ActionTest, PicturesFollowEachOther) {
  Files::addSearchPath(Files::writableDir(), true);
  Files::write(Files::writableDir() + "blast.frames",
               "tile blast_01.png 10 10 plain #ffffff\ntile blast_02.png 20 20 plain #ffffff\ntile blast_03.png 30 30 plain #ffffff\n");
  ASSERT_TRUE(frames::load("blast"));
  const auto image = director.running()->add(make<Image>());
  image->run(act::sequence({act::pictures("blast_%02d.png", 3, 0.1f), act::removeSelf()}));
  for (const char* expected : {"blast_01.png", "blast_02.png", "blast_03.png"}) {
    // The first step is half as long, so the looks fall at 0.05, 0.15 and 0.25 seconds, in the
    // middle of each picture. Character 7 of the name is the last digit of its number.
    director.frame(expected[7] == '1' ? 0.05f : 0.1f);
    EXPECT_EQ(image->picture(), expected);
  }
  // This makes 0.35 seconds, past the 0.3 of the three pictures, so the removal has run.
  director.frame(0.1f);
  EXPECT_FALSE(image);
  frames::unload("blast");
}
