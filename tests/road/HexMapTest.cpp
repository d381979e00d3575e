/*
 * Checks the geometry of HexGrid cell by cell, and that linking two cities of CDiceWarLayer merges
 * a border.
 */
#include <gmock/gmock.h>

#include "game/Ui/Dev/CDiceWarLayer.h"
#include "game/Ui/Dev/HexGrid.h"

using qel::HexGrid;

TEST(HexMapTest, NeighboursAreMutualAndTouch) {
  for (int cell = 1; cell <= HexGrid::kCells; cell++) {
    EXPECT_EQ(HexGrid::getIdByPos(HexGrid::middle(cell)), cell);
    for (int side = 1; side <= 6; side++) {
      const int other = HexGrid::getIdByDirection(cell, side);
      // Zero means that there is no neighbour on that side.
      if (!other) continue;
      // The opposite side is three further round: 1 gives 4, and 6 gives 3.
      EXPECT_EQ(HexGrid::getIdByDirection(other, (side + 2) % 6 + 1), cell) << cell << " side " << side;
      EXPECT_LT((HexGrid::middle(cell) - HexGrid::middle(other)).length(), 17.1f);
    }
  }
}

TEST(HexMapTest, LinkedCitiesShareTheirBorder) {
  const auto borders = [](const char* links) { return qel::ui::CDiceWarLayer::read("41:1;81:2;;", links).borders().size(); };
  // Two separate hexagons have 6 + 6 borders; the link makes one of them common, which leaves 11.
  EXPECT_EQ(borders(""), 12u);
  EXPECT_EQ(borders("1,2;2,1"), 11u);
}
