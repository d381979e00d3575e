#pragma once
#include <algorithm>
#include <vector>

/// The roads of the war's map, and how soldiers walk on them and stand around a fortress. Directions: 1 is down, 3 right, 5 up, 7 left.
namespace qel::ui::GVGConfig {
/// A road in one direction: the walk along it, and the place on which an attacker coming that way likes to stand.
struct Move {
  int from, to, direction, preferredPos;
};
inline constexpr Move modelDirection[] = {
    {1, 2, 2, 8},   {2, 1, 6, 2},    {2, 4, 2, 8},    {2, 7, 8, 4},   {3, 6, 2, 8},   {3, 7, 6, 2},   {4, 2, 6, 2},   {4, 6, 8, 4},   {5, 7, 2, 8},
    {5, 8, 8, 5},   {6, 3, 6, 3},    {6, 4, 4, 10},   {6, 9, 8, 5},   {6, 10, 8, 6},  {7, 2, 4, 11},  {7, 3, 2, 8},   {7, 5, 6, 3},   {7, 8, 7, 3},
    {7, 9, 8, 5},   {8, 5, 4, 11},   {8, 7, 3, 10},   {8, 11, 8, 5},  {9, 6, 4, 11},  {9, 7, 4, 11},  {9, 11, 8, 4},  {9, 12, 8, 5},  {10, 6, 4, 11},
    {10, 12, 7, 4}, {11, 8, 4, 10},  {11, 9, 4, 9},   {11, 13, 8, 3}, {11, 14, 1, 5}, {12, 9, 4, 12}, {12, 10, 3, 9}, {12, 14, 8, 4}, {13, 11, 4, 10},
    {13, 14, 2, 7}, {14, 11, 5, 11}, {14, 12, 4, 10}, {14, 13, 6, 2}, {14, 15, 2, 8}, {15, 14, 6, 3}};

/// The road from one fortress to another, or nothing.
inline const Move* move(int64_t from, int64_t to) {
  const auto found = std::find_if(std::begin(modelDirection), std::end(modelDirection), [=](auto& move) { return move.from == from && move.to == to; });
  return found == std::end(modelDirection) ? nullptr : found;
}
/// The fortresses next to one.
inline std::vector<int> neighbours(int64_t id) {
  std::vector<int> all;
  for (auto& move : modelDirection)
    if (move.from == id) all.push_back(move.to);
  return all;
}

/// The twelve places around a fortress: where a soldier on it strikes, and what he lies in front of.
struct Stand {
  int direction, zOrder;
};
inline constexpr Stand posToDirection[] = {{6, 3}, {6, 2}, {6, 1}, {8, -1}, {8, -3}, {8, -4}, {2, -3}, {2, -2}, {2, -1}, {4, 1}, {4, 2}, {4, 3}};
}  // namespace qel::ui::GVGConfig
