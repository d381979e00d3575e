/*
 * Checks how a timeline moves the nodes of a layout, with time that passes through Director::frame
 * alone. The fixture parses a small layout text, hangs a copy of its timeline under the layout
 * node and collects the names of the events it tells. The expected numbers follow from 45 frames
 * to the second.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/layout/Timeline.h"

using testing::ElementsAre;

namespace {
constexpr const char* kText = R"(panel leaf
timeline
  clip in 0 45
  clip out 45 90
  event half 22
  event done 45
  track leaf x 0:0 45:90 90:0
  track leaf opacity 0:0 45:255 ease=in
  track leaf visible 0:1 60:0
)";

struct TimelineTest : testing::Test {
  Director& director = Director::get();
  Ref<Node> layout, leaf;
  Ref<Timeline> timeline;
  std::vector<std::string> events;
  TimelineTest() {
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    layout = director.running()->add(make<Node>());
    leaf = layout->add(make<Node>(), 0, "leaf");
    // The x track is added to this place: half a second is frame 22.5, which adds 45 and gives 55.
    leaf->setPosition({10, 0});
    layout->add(make<Timeline>(*LayoutFile::read("a", [](auto&) { return kText; }).timeline));
    timeline = Timeline::of(*layout);
    timeline->setEventHandler([this](const std::string& name) { events.push_back(name); });
  }
  ~TimelineTest() override { director.reset(); }
};
}  // namespace

TEST_F(TimelineTest, StandsUntilPlayedThenMovesFromWhereTheNodeWas) {
  director.frame(1);
  EXPECT_EQ(leaf->position().x, 10);
  EXPECT_TRUE(timeline->play("in"));
  director.frame(0.5f);
  EXPECT_FLOAT_EQ(leaf->position().x, 55);
  // The eased track follows the square of the way: 0.5 * 0.5 * 255 = 63.75, cut to 63.
  EXPECT_EQ(leaf->opacity(), 63);
  leaf->setPosition(leaf->position() + Vec2{1, 0});  // somebody else moves it, too
  director.frame(2);
  // 10 from the start, 90 from the track and 1 from the other mover, which must not be
  // overwritten.
  EXPECT_FLOAT_EQ(leaf->position().x, 101);
  EXPECT_THAT(events, ElementsAre("half", "done"));
  EXPECT_FALSE(timeline->playing());
  EXPECT_FALSE(timeline->play("none"));
  timeline->goTo(60);
  EXPECT_FALSE(leaf->visible());
}

TEST_F(TimelineTest, EachRoundOfALoopTellsEachEventOnceAlsoInALongFrame) {
  timeline->play(0, 45, true);
  // 101.25 frames: two whole rounds of 45, and 11.25 of the third.
  director.frame(2.25f);
  EXPECT_THAT(events, ElementsAre("half", "done", "half", "done"));
  EXPECT_EQ(timeline->frame(), 11);
  director.speed = 2;
  director.frame(0.25f);
  EXPECT_THAT(events, ElementsAre("half", "done", "half", "done", "half"));
}

TEST_F(TimelineTest, AHandlerMayPlayAnotherPartOrEndTheLayout) {
  timeline->setEventHandler([this](const std::string& name) {
    events.push_back(name);
    if (name == "half") timeline->play("out");
    else layout->remove();
  });
  timeline->play("in");
  // 27 frames pass "half" at 22; its handler jumps to 45, where "done" is told within the same
  // frame.
  director.frame(0.6f);
  EXPECT_THAT(events, ElementsAre("half", "done"));
  EXPECT_FALSE(layout);
  director.frame(1);
}
