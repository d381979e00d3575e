/*
 * Checks the numbers that arrange gives to the children of rows, columns and grids, and when it
 * computes them again. Each test builds a small tree below a root of 400 x 300, calls arrange
 * itself and compares rectangles, so no window or scene is needed. Rectangles are relative to the
 * parent and y grows upwards, so the first child of a column has the largest y. Later passes in
 * the same test change a size, a visibility or the root, to show what is kept and what follows.
 */
#include <gmock/gmock.h>

#include "engine/LayoutBox.h"
#include "engine/Node.h"

using testing::ElementsAre;
using Flow = LayoutBox::Flow;

namespace {
Rect place(const Node& node) { return node.boundingBox(); }

Ref<Node> box(Node& parent, Size size, float grow = 0) {
  auto node = parent.add(make<Node>());
  node->setSize(size);
  node->box().grow = grow;
  return node;
}

struct ArrangeTest : testing::Test {
  Node root;
  ArrangeTest() { root.setSize({400, 300}); }
  // With full set, the container takes the whole root, so its children share 400 x 300 less
  // padding and gaps.
  Node& flow(Flow kind) {
    Node& node = *root.add(make<Node>());
    node.box().flow = kind;
    node.box().full = true;
    return node;
  }
};

/// Breaks into lines of ten characters of 10 x 20, as a text does.
struct Words : Node {
  // The full length is kept apart from the size, because setRoom shrinks the size and a wider room
  // must be able to undo that.
  float length;
  explicit Words(float length) : length(length) {
    box().wraps = true;
    setSize({length, 20});
  }
  void setRoom(float width) override { setSize({std::min(length, width), 20 * std::ceil(length / width)}); }
};
}  // namespace

TEST_F(ArrangeTest, ARowSharesWhatItsFixedChildrenLeave) {
  Node& row = flow(Flow::Row);
  // Padding goes top, right, bottom, left. That leaves 400 - 40 - 20 = 340 across; less 110 for a
  // and two gaps of 10, 210 remain, which b and c split 1 to 2 into 70 and 140.
  row.box().pad = {10, 20, 30, 40};
  row.box().gap = {10, 0};
  auto a = box(row, {110, 50}), hidden = box(row, {100, 50}), b = box(row, {0, 50}, 1), c = box(row, {0, 50}, 2);
  hidden->setVisible(false);
  b->box().y.stretch = true;
  arrange(root);
  EXPECT_EQ(place(*a), (Rect{40, 135, 110, 50})) << "in the middle between upper and lower padding";
  EXPECT_EQ(place(*b), (Rect{160, 30, 70, 260}));
  EXPECT_EQ(place(*c), (Rect{240, 135, 140, 50})) << "hidden children take no room";
}

TEST_F(ArrangeTest, ATextThatChangedWhileItWasHiddenGetsItsRoom) {
  Node& row = flow(Flow::Row);
  auto one = box(row, {50, 20}), other = box(row, {50, 20});
  arrange(root);
  other->setVisible(false);
  other->setSize({20, 20});
  arrange(root);
  other->setVisible(true);
  // The size equals that of the first pass, so comparing it with the last size seen in the row
  // would miss that the room was given up in between.
  other->setSize({50, 20});  // as long as before
  arrange(root);
  EXPECT_EQ(place(*other).x, place(*one).x + 50);
}

TEST_F(ArrangeTest, WhatWasHiddenForAWhileComesBackToItsPlace) {
  Node& row = flow(Flow::Row);
  row.box().pad = {10, 20, 30, 40};
  const auto sheet = box(row, {100, 50}, 1);
  sheet->box().y.stretch = true;
  for (const bool shown : {true, false, true}) {
    sheet->setVisible(shown);
    arrange(root);
  }
  EXPECT_EQ(place(*sheet), (Rect{40, 30, 340, 260}));
}

TEST_F(ArrangeTest, AColumnStandsFromTopToBottomAndGathersWhereItLeans) {
  Node& column = flow(Flow::Column);
  column.box().gap = {0, 10};
  column.box().align = {0, 1};
  auto a = box(column, {100, 50}), b = box(column, {60, 20});
  // The lean overrides the column's align across it, so b stands at 400 - 60 = 340. Its height
  // still follows the order: 250 - 10 - 20 = 220.
  b->box().lean = Vec2{1, 1};
  arrange(root);
  EXPECT_EQ(place(*a), (Rect{0, 250, 100, 50}));
  EXPECT_EQ(place(*b), (Rect{340, 220, 60, 20}));
}

TEST_F(ArrangeTest, GridsFindTheirColumnsOrFillTheirRoom) {
  Node& grid = flow(Flow::Grid);
  grid.box().gap = {10, 10};
  grid.box().align = {0, 1};
  std::vector<Ref<Node>> cells;
  for (int i = 0; i < 5; i++) cells.push_back(box(grid, {120, 40}));
  arrange(root);
  // Three cells need 3 * 120 + 2 * 10 = 380 of the 400, and a fourth wouldn't fit, so cell 3
  // begins the second line at 260 - 10 - 40 = 210.
  EXPECT_EQ(place(*cells[2]), (Rect{260, 260, 120, 40}));
  EXPECT_EQ(place(*cells[3]), (Rect{0, 210, 120, 40}));
  grid.box().columns = 2;
  for (auto& cell : cells) cell->box().x.stretch = cell->box().y.stretch = true;
  grid.markLayout();
  arrange(root);
  // Two columns share 400 - 10, which is 195 each; five cells make three lines, which share 300 -
  // 20.
  EXPECT_EQ(cells[4]->size().w, 195);
  EXPECT_FLOAT_EQ(cells[4]->size().h, 280 / 3.f);
}

TEST_F(ArrangeTest, ContainersFitWhatTheyHoldAndFollowIt) {
  Node& row = *root.add(make<Node>());
  row.box().flow = Flow::Row;
  row.box().x.fit = row.box().y.fit = true;
  row.box().pad = {5, 5, 5, 5};
  row.box().at = LayoutBox::Spot{{1, 1}, {-24, -16}};
  auto a = box(row, {100, 20}), b = box(row, {50, 40});
  arrange(root);
  // The row is 5 + 100 + 50 + 5 = 160 wide and 40 + 10 = 50 high. Its upper right corner is held
  // at (376, 284), so when it shrinks, its left and lower edges move.
  EXPECT_EQ(place(row), (Rect{216, 234, 160, 50}));
  b->setSize({10, 10});
  arrange(root);
  EXPECT_EQ(place(row), (Rect{256, 254, 120, 30}));
  EXPECT_EQ(place(*b), (Rect{105, 10, 10, 10}));
  row.setSize({300, 50});
  a->setSize({80, 20});
  arrange(root);
  EXPECT_EQ(row.size(), (Size{300, 50})) << "a size set by hand holds";
}

TEST_F(ArrangeTest, HeightsFollowFromWidths) {
  Node& column = flow(Flow::Column);
  column.box().align = {0.5f, 1};
  auto words = column.add(make<Words>(900));
  auto below = box(column, {10, 10});
  arrange(root);
  // Widths must be settled first: 900 in a room of 400 breaks into three lines, 60 high, and only
  // then is it known where the next child begins.
  EXPECT_EQ(place(*words), (Rect{0, 240, 400, 60}));
  EXPECT_EQ(place(*below).y, 230);
  root.setSize({900, 300});
  arrange(root);
  EXPECT_EQ(place(*words).h, 20);
  EXPECT_EQ(place(*below).y, 270);
}

TEST_F(ArrangeTest, WhatCodeMovedStaysMovedButFollowsItsPlace) {
  auto node = box(root, {40, 40});
  node->box().at = LayoutBox::Spot{{1, 0}, {0, 0}};
  arrange(root);
  // The step made by code is kept as a distance from the computed place: 360 - 100 = 260, and
  // after the root has grown by 100, 460 - 100 = 360.
  node->setPosition(node->position() + Vec2{-100, 5});
  root.markLayout();
  arrange(root);
  EXPECT_EQ(place(*node), (Rect{260, 5, 40, 40}));
  root.setSize({500, 300});
  arrange(root);
  EXPECT_EQ(place(*node), (Rect{360, 5, 40, 40}));
}

TEST_F(ArrangeTest, OnlyWhatAskedIsLaidOutAgain) {
  struct Counted : Node {
    int layouts = 0;
    void onLayout() override { layouts++; }
  };
  Node& row = flow(Flow::Row);
  auto a = row.add(make<Counted>()), b = row.add(make<Counted>());
  auto inA = box(*a, {10, 10});
  arrange(root);
  inA->setSize({20, 10});
  arrange(root);
  arrange(root);
  // The first pass and the changed child make two; the third call finds nothing marked and does no
  // work.
  EXPECT_EQ(a->layouts, 2);
  EXPECT_EQ(b->layouts, 1);
  EXPECT_FALSE(root.needsLayout);
}

TEST_F(ArrangeTest, SiblingsCanChangePlaces) {
  Node& row = flow(Flow::Row);
  auto a = box(row, {10, 10}), b = box(row, {10, 10}), c = box(row, {10, 10});
  c->setIndex(0);
  EXPECT_THAT(row.childList(), ElementsAre(c.get(), a.get(), b.get()));
  // An index beyond the last one puts the child at the end.
  c->setIndex(9);
  EXPECT_THAT(row.childList(), ElementsAre(a.get(), b.get(), c.get()));
}

TEST_F(ArrangeTest, WhatWasHiddenComesBackToItsPlace) {
  Node& column = flow(Flow::Column);
  const auto bar = box(column, {0, 50});
  bar->box().flow = Flow::Row;
  bar->box().x.stretch = bar->box().x.fit = true;
  box(*bar, {60, 50});
  arrange(root);
  // The width of the bar is both stretched and fitted to its content, so the place from before
  // hiding is the measure for the one after it.
  const Rect shown = place(*bar);
  for (const bool on : {false, true}) {
    bar->setVisible(on);
    column.markLayout();
    bar->markLayout();
    arrange(root);
  }
  EXPECT_EQ(place(*bar), shown);
}
