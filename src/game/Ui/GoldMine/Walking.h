#pragma once
#include <string>

#include "engine/Geometry.h"

namespace qel::ui {
/// The animation of a figure that walks that way: "walk01" is down, the others follow against the clock.
inline std::string walkName(Vec2 way) {
  const int turn = !way.x ? (way.y > 0 ? 5 : 1) : !way.y ? (way.x > 0 ? 3 : 7) : way.x > 0 ? (way.y > 0 ? 4 : 2) : (way.y > 0 ? 6 : 8);
  return "walk0" + std::to_string(turn);
}
}  // namespace qel::ui
