#pragma once
#include "engine/Geometry.h"

namespace qel {
/// A grid of 40 x 33 hexagons, cells numbered row by row from 1; every second column lies half a row lower.
/// Places are counted from the middle of cell 1, upwards.
struct HexGrid {
  static constexpr int kColumns = 40, kRows = 33, kCells = kColumns * kRows;
  static constexpr float delY = 17, delX = 13.7426f;

  static int column(int cell) { return (cell - 1) % kColumns + 1; }
  static int row(int cell) { return (cell - 1) / kColumns + 1; }
  static Vec2 middle(int cell);
  /// The neighbour of a cell on a side (1 up, then clockwise to 6), 0 for none.
  static int getIdByDirection(int cell, int side);
  /// The cell under a place, 0 for none.
  static int getIdByPos(Vec2 place);
};
}  // namespace qel
