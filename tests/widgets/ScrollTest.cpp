/*
 * Drags, flicks and jumps a list and a page view with hand-fed frames and checks where they come
 * to rest and which events they tell. Rows are laid out in a frame, so tests give one with no time
 * in it after a change and before they measure. The offset counts from the top: five rows of 40
 * make 200, which in a list of 100 leaves 100 to scroll.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/LayoutBox.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/PageView.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
/// A list of 100 x 100 with rows of 40.
struct ScrollTest : testing::Test {
  Director& director = Director::get();
  Ref<ListView> list;
  std::vector<ScrollEvent> events;
  std::string pressed;

  ScrollTest() {
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    list = director.running()->add(make<ListView>());
    list->setAnchor({0, 0});
    list->setSize({100, 100});
    list->setScrollHandler([this](ScrollEvent event) {
      // Scrolling comes along with the movement itself; without it the log holds just the ends
      // that were reached.
      if (event != ScrollEvent::Scrolling) events.push_back(event);
    });
  }
  ~ScrollTest() override { director.reset(); }

  // The default index lies beyond any list built here and so puts the row last.
  Ref<Button> row(const std::string& name, size_t index = 1000) {
    auto button = make<Button>();
    button->setSize({100, 40});
    button->setName(name);
    button->onClick([this, name] { pressed += name; });
    return list->insert(index, std::move(button));
  }
  void fill(int rows) {
    for (int i = 0; i < rows; i++) row(std::to_string(i));
    director.frame(0);
  }
  /// Where the upper edge of a row stands below the list's.
  float top(const Ref<Node>& row) const { return 100 - row->worldBox().y - row->worldBox().h; }
  // The time per step sets the finger's speed. A way of 60 in 5 steps of 0.02 s is 600 a second
  // and glides on; with 1 s per step it is 12 and stands when let go.
  void drag(Vec2 from, Vec2 way, int steps = 5, float seconds = 0.02f) {
    director.touches().began(0, from);
    for (int i = 1; i <= steps; i++) {
      director.touches().moved(0, from + way * (float(i) / float(steps)));
      director.frame(seconds);
    }
    director.touches().ended(0, from + way);
  }
  void wait(float seconds) {
    for (float t = 0; t < seconds; t += 0.02f) director.frame(0.02f);
  }
};
}  // namespace

TEST_F(ScrollTest, ADragScrollsAndPressesNothingATapPresses) {
  fill(10);
  drag({50, 50}, {0, 60}, 5, 1);  // slowly, so that it stands when let go
  wait(1);
  EXPECT_EQ(pressed, "");
  // The tolerance is slightly more than one step of the drag, 60 / 5 = 12.
  EXPECT_NEAR(list->offset().y, 60, 13);
  EXPECT_NEAR(top(list->row(2)), 80 - list->offset().y, 0.01);
  director.touches().tap(*list->row(2));
  EXPECT_EQ(pressed, "2");
  const float at = list->offset().y;
  drag({50, 50}, {60, 5});
  EXPECT_EQ(list->offset().y, at) << "across the list nothing scrolls";
}

TEST_F(ScrollTest, AFlickGlidesOnAndATouchStopsIt) {
  fill(100);
  drag({50, 20}, {0, 60}, 3);
  const float let = list->offset().y;
  wait(0.2f);
  EXPECT_GT(list->offset().y, let + 50);
  // The finger comes down on a row, but this touch just stops the gliding and presses nothing.
  director.touches().began(0, {50, 50});
  director.touches().ended(0, {50, 50});
  const float stopped = list->offset().y;
  wait(1);
  EXPECT_NEAR(list->offset().y, stopped, 1);
  EXPECT_EQ(pressed, "");
}

TEST_F(ScrollTest, WithBounceItGivesBeyondTheEndAndComesBack) {
  fill(5);
  for (const bool bounce : {true, false}) {
    list->setBounce(bounce);
    director.touches().began(0, {50, 50});
    director.touches().moved(0, {50, 30});
    // The finger moves down by 50 while the list is at its top, which pulls the offset below 0 if
    // bounce allows it.
    director.touches().moved(0, {50, 0});
    EXPECT_EQ(list->offset().y < 0, bounce);
    director.touches().ended(0, {50, 0});
    wait(1);
    EXPECT_EQ(list->offset().y, 0);
  }
}

TEST_F(ScrollTest, EndsAreToldOnceAndNeverByAJumpThatMovesNothing) {
  fill(5);
  list->jumpTo(0);
  EXPECT_THAT(events, IsEmpty());
  list->jumpTo(100);
  list->jumpTo(100);
  EXPECT_THAT(events, ElementsAre(ScrollEvent::Bottom));
  EXPECT_EQ(list->percent().y, 100);
  list->scrollTo(0, 0.5f);
  // 0.3 s of a way that takes 0.5 s, so the top isn't reached and mustn't be told yet.
  wait(0.3f);
  EXPECT_EQ(events.size(), 1u);
  wait(0.3f);
  EXPECT_THAT(events, ElementsAre(ScrollEvent::Bottom, ScrollEvent::Top));
  drag({50, 50}, {0, -50});
  wait(1);
  EXPECT_THAT(events, ElementsAre(ScrollEvent::Bottom, ScrollEvent::Top, ScrollEvent::Top)) << "a pull at the end asks for more";
}

TEST_F(ScrollTest, RowsInViewStayWhereTheyAre) {
  fill(10);
  // Ten rows leave 400 - 100 = 300 to scroll, so half is 150, and row 4, from 160 to 200, is in
  // view.
  list->jumpTo(50);
  const Ref<Node> seen = list->row(4);
  const float at = top(seen);
  row("new", 0);
  row("later");
  director.frame(0);
  EXPECT_FLOAT_EQ(top(seen), at);
  EXPECT_EQ(list->indexOf(*seen), 5);
  list->row(1)->setVisible(false);
  // Row 0 is the new one, put in above. Hiding a row and removing another both shift what is
  // below, and the offset has to make up for it.
  list->remove(0);
  director.frame(0);
  EXPECT_FLOAT_EQ(top(seen), at);
  // 12 rows less the removed one are 11, and the hidden one takes no room: 10 * 40 = 400.
  EXPECT_EQ(list->inner().size().h, 9 * 40 + 40);
}

TEST_F(ScrollTest, RowsThatPopUpHaventMoved) {
  fill(5);
  // A row scaled to nothing has an empty box. When it grows again, the list mustn't take that for
  // a move and scroll to make up for it.
  for (auto& row : list->rows()) row->setScale(0);
  row("5");
  director.frame(0);
  for (auto& row : list->rows()) row->setScale(1);
  row("6");
  director.frame(0);
  EXPECT_EQ(top(list->row(0)), 0);
}

TEST_F(ScrollTest, RowsFillFromTheTopAlsoWhenEachIsPutFirst) {
  for (int i = 0; i < 6; i++) row(std::to_string(i), 0);
  list->inner().box().gap = {5, 5};
  director.frame(0);
  EXPECT_EQ(list->row(0)->name(), "5");
  EXPECT_EQ(top(list->row(0)), 0);
  // The row's height of 40 and the gap of 5.
  EXPECT_EQ(top(list->row(1)), 45);
  list->jumpTo(100);
  // The list was at its end; cleared, it must start from the top or the next row would stand out
  // of view.
  list->clear();
  row("only");
  director.frame(0);
  EXPECT_EQ(top(list->row(0)), 0);
  EXPECT_EQ(list->percent().y, 0);
}

TEST_F(ScrollTest, ACopyOfARowTemplateIsShownAndBound) {
  auto cell = director.running()->add(make<Button>());
  // Templates are hidden in the scene, yet the row made from one must be visible and have its
  // children.
  cell->setVisible(false);
  cell->add(make<Node>(), 0, "title");
  const auto row = list->append(cell);
  EXPECT_TRUE(row->shown());
  EXPECT_TRUE(row->child("title"));
}

TEST_F(ScrollTest, PagesSnapAndTellWhichIsShown) {
  auto pages = director.running()->add(make<PageView>());
  pages->setAnchor({0, 0});
  pages->setPosition({200, 0});
  pages->setSize({100, 100});
  for (int i = 0; i < 3; i++) pages->append(make<Node>());
  director.frame(0);
  drag({280, 50}, {-60, 0}, 3);
  wait(1);
  EXPECT_EQ(pages->offset().x, 100);
  // 30 in 5 s is neither fast nor more than half of 100, so the page falls back.
  drag({280, 50}, {-30, 0}, 5, 1);
  wait(1);
  EXPECT_EQ(pages->offset().x, 100) << "a slow finger must move more than half a page";
  // A number beyond the last page ends at the last, here 2, and its offset is there without a
  // frame.
  pages->turnTo(9, true);
  EXPECT_EQ(pages->offset().x, 200);
  EXPECT_EQ(pages->page(), 2);
}
