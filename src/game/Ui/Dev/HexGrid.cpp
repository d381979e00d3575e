#include "game/Ui/Dev/HexGrid.h"

#include <cmath>

namespace qel {
Vec2 HexGrid::middle(int cell) {
  const bool low = column(cell) % 2 == 0;
  return {float(column(cell) - 1) * delX, -float(row(cell) - 1) * delY - (low ? delY / 2 : 0)};
}

int HexGrid::getIdByDirection(int cell, int side) {
  const int k = column(cell);
  const bool low = k % 2 == 0;
  const bool right = side == 2 || side == 3, left = side == 5 || side == 6;
  if ((right && k == kColumns) || (left && k == 1)) return 0;
  // On the upper sides an even column's neighbours lie in its own row, on the lower sides in the next one.
  const int rows = side == 1 ? -1 : side == 4 ? 1 : side == 2 || side == 6 ? (low ? 0 : -1) : (low ? 1 : 0);
  const int neighbour = cell + rows * kColumns + (right ? 1 : left ? -1 : 0);
  return neighbour < 1 || neighbour > kCells ? 0 : neighbour;
}

int HexGrid::getIdByPos(Vec2 place) {
  const int k = int(std::ceil((place.x + 9.5f) / delX));
  if (k < 1 || k > kColumns) return 0;
  const float top = k % 2 == 0 ? -delY / 2 : 0;
  const int row = int(std::ceil((top + delY / 2 - place.y) / delY));
  return row < 1 || row > kRows ? 0 : (row - 1) * kColumns + k;
}
}  // namespace qel
