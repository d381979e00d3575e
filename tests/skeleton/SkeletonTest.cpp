/*
 * Drives a small hand-written figure through the skeleton player and checks the events it tells,
 * the corners it draws and the faults its parser reports. The fixture writes the figure to a
 * temporary folder, puts it into a running scene and records its events as words, which heard()
 * hands over and clears. Time passes through director.frame, so a test plays, steps and then
 * compares. Director, skeletons and search paths are shared beyond one test and are therefore
 * reset at both ends of the fixture.
 */
#include <gmock/gmock.h>

#include "StartUp.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/skeleton/Skeleton.h"
#include "support/CornerCanvas.h"
#include "support/TempDir.h"

namespace {
// The numbers below rest on this text. The arm starts 5 to the right of the body, is 10 long and
// is turned by 90, so it hangs; attack turns it by -90 and it reaches out to 5 + 10 = 15. Attack
// lasts 0.4 with its hit at 0.2, stand lasts 1 with its breath at 0.5.
constexpr auto kFigure = R"(# a figure with one arm
bone body - 0 10
bone arm body 5 0 90
shape body #ff0000 #00ff00 #000000 2 -5,0 5,0 0,10
shape arm #ffffff #ffffff - 0 0,0 10,0 10,2 0,2
anim stand 1
key body y smooth 0:0 0.5:4 1:0
event 0.5 breathe
anim attack 0.4
key arm turn linear 0:0 0.4:-90
event 0.2 hit
twin attackLeft attack
)";

struct SkeletonTest : testing::Test {
  TempDir dir;
  Director& director = Director::get();
  Ref<Skeleton> figure;
  std::vector<std::string> told;

  SkeletonTest() {
    director.reset();
    skeletons::clear();
    Files::addSearchPath(dir.path, true);
    Files::write(dir.path + "figure.skel", kFigure);
    director.push(make<Scene>());
    // A frame of no length passes before running() is asked for the scene just pushed.
    director.frame(0);
    // The name ends in ".json" while the file written is "figure.skel": the skeleton is found by
    // its name without the ending.
    figure = director.running()->add(make<Skeleton>("figure.json"));
    figure->setListener([this](const SkeletonEvent& event) { hear(event); });
  }
  ~SkeletonTest() override {
    director.reset();
    skeletons::clear();
    Files::clearSearchPaths();
    setSearchPaths(false);
  }

  void hear(const SkeletonEvent& event) {
    // Indexed by event.type, so the order must match that of the event types. The last, empty word
    // is for events named in the animation, which read "attack.hit".
    static const char* const types[] = {"start ", "complete ", "end ", ""};
    told.push_back(types[event.type] + event.animation + (event.name.empty() ? "" : "." + event.name));
  }
  // Leaves told empty, so each expectation sees only what came since the one before.
  std::vector<std::string> heard() { return std::exchange(told, {}); }
};
using testing::ElementsAre;
using testing::IsEmpty;
}  // namespace

TEST_F(SkeletonTest, EveryEventComesOnceAPlay) {
  struct Case {
    const char* name;
    float speed, own, frame;
    int frames;
    bool hidden;
  };
  // Each case runs longer than the 0.4 of attack once both speeds are counted: 40 * 0.021 = 0.84,
  // 5, 4 * 0.1 * 3 = 1.2 and 20 * 0.1 * 0.5 = 1.
  for (const auto& [name, speed, own, frame, frames, hidden] :
       {Case{"frame by frame", 1, 1, 0.021f, 40, false}, Case{"one long frame", 1, 1, 5, 1, false}, Case{"hidden at speed 3", 3, 1, 0.1f, 4, true},
        Case{"at its own speed", 1, 0.5f, 0.1f, 20, false}}) {
    director.speed = speed;
    figure->setSpeed(own);
    figure->setVisible(!hidden);
    figure->play("attack");
    for (int i = 0; i < frames; i++) director.frame(frame);
    EXPECT_THAT(heard(), ElementsAre("start attack", "attack.hit", "complete attack", "end attack")) << name;
    EXPECT_EQ(figure->playing(), "");
  }
}

TEST_F(SkeletonTest, QueuedOnesFollowWithTheTimeLeftOver) {
  figure->play("attack");
  figure->queue("stand", true);
  figure->queue("stand", true);
  // One frame of 3: attack takes 0.4 and stand gets the other 2.6. That is two whole rounds and
  // 0.6 of a third, hence breaths at 0.5, 1.5 and 2.5 but two completes. Queueing stand twice
  // brings no second start.
  director.frame(0.4f + 2.6f);
  EXPECT_THAT(heard(), ElementsAre("start attack", "attack.hit", "complete attack", "end attack", "start stand", "stand.breathe", "complete stand",
                                   "stand.breathe", "complete stand", "stand.breathe"));
  figure->queue("attack");
  EXPECT_THAT(heard(), ElementsAre("end stand", "start attack")) << "a loop gives way at once";
  figure->stop();
  director.frame(1);
  EXPECT_THAT(heard(), ElementsAre("end attack"));
}

TEST_F(SkeletonTest, AListenerMayPlayAndRemove) {
  figure->setListener([this](const SkeletonEvent& event) {
    hear(event);
    // Playing from inside the listener cuts attack off, so it is told as ended but not as
    // complete.
    if (event.name == "hit") figure->play("stand");
    if (event.name == "breathe") figure->remove();
  });
  figure->play("attack");
  director.frame(0.3f);
  EXPECT_THAT(heard(), ElementsAre("start attack", "attack.hit", "end attack", "start stand"));
  // Long enough for three breaths, but the listener removes the figure at the first one and
  // nothing may follow.
  director.frame(3);
  EXPECT_THAT(heard(), ElementsAre("stand.breathe"));
  EXPECT_FALSE(figure);
}

TEST_F(SkeletonTest, ShapesFollowTheirBones) {
  CornerCanvas canvas;
  // Gives the largest x among the corners of a fresh drawing. Something must have been drawn, as
  // the result of max_element is read unchecked.
  const auto right = [&] {
    canvas.corners.clear();
    figure->draw(canvas);
    return std::max_element(canvas.corners.begin(), canvas.corners.end(), [](auto& a, auto& b) { return a.at.x < b.at.x; })->at.x;
  };
  EXPECT_NEAR(right(), 7, 2) << "the arm hangs down";
  figure->play("attack");
  director.frame(0.4f);
  EXPECT_NEAR(right(), 15, 1) << "the last pose stays";
  // Blends over 0.2. No time has passed at the first look, so the arm is still out; after 0.1,
  // halfway through, it must have sunk.
  figure->play("stand", true, 0.2f);
  const float raised = right();
  EXPECT_NEAR(raised, 15, 1) << "blends over from there";
  director.frame(0.1f);
  EXPECT_LT(right(), raised);
  figure->stop();
  figure->toSetupPose();
  EXPECT_NEAR(right(), 7, 2);
  figure->play("attackLeft");
  director.frame(0.4f);
  // The arm now reaches to the other side, which leaves nothing near 15 on the right.
  EXPECT_LT(right(), 9) << "mirrored";
}

TEST_F(SkeletonTest, WhatIsMissingEndsByItself) {
  // An unknown animation is over at once but still tells all three events, so whoever waits for
  // its end isn't left waiting.
  figure->play("dance");
  director.frame(0);
  EXPECT_THAT(heard(), ElementsAre("start dance", "complete dance", "end dance"));
  Skeleton nobody("nobody.json");
  CornerCanvas canvas;
  nobody.draw(canvas);
  EXPECT_THAT(canvas.corners, IsEmpty());
}

TEST(SkeletonData, BrokenFilesNameTheirLine) {
  for (const auto& [text, fault] : std::vector<std::pair<std::string, std::string>>{
           {"\nbone a b 0 0", "line 2: no bone \"b\" above"},
           {"bone a - 0", "line 1: the line ends too early"},
           {"bone a - nan 0", "line 1: \"nan\" is not a number"},
           {"bone a - 0 0\nshape a #123 #ffffff - 0 1,1 2,2 3,1", "line 2: \"#123\" is not a colour"},
           {"bone a - 0 0\nshape a #ffffff #ffffff - 0 1,1 2,2", "line 2: too few points"},
           {"bone a - 0 0\nkey a x smooth 0:1", "line 2: no animation above"},
           {"bone a - 0 0\nanim b 1\nkey a x smooth 1:1 0:1", "line 3: the times go back"},
           {"anim b 1\nevent 2 hit", "line 2: an event out of time"},
           {"anim b 0", "line 1: an animation takes time"},
           {"twin a b", "line 1: no animation \"b\" above"},
           {"dance", "line 1: \"dance\" is no statement"}}) {
    try {
      SkeletonData::parse(text);
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& error) { EXPECT_EQ(error.what(), fault); }
  }
}
