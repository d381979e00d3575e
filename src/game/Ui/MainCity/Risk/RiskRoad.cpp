/*
 * Draws a chapter's road as one filled outline with an oval stone at each stage. The stages become
 * a dense curve, each point of it is pushed out to both sides, and the two edges are joined into a
 * polygon. At least one stage is needed, as the curve ends with the last of them.
 */
#include "game/Ui/MainCity/Risk/RiskRoad.h"

#include <cmath>

#include "engine/widgets/Polygons.h"

namespace qel::ui {
namespace {
constexpr Vec2 kFoot{0, -12};  // where a stage's banner meets the ground
constexpr Color kEarth{236, 214, 166, 235}, kEdge{92, 66, 42, 200}, kStone{255, 246, 222, 255};

/// A smooth way through the places.
std::vector<Vec2> way(const std::vector<Vec2>& places) {
  std::vector<Vec2> points;
  const auto at = [&](size_t i) { return places[std::min(i, places.size() - 1)]; };
  for (size_t i = 0; i + 1 < places.size(); i++) {
    const Vec2 a = at(i ? i - 1 : 0), b = at(i), c = at(i + 1), d = at(i + 2);
    for (int step = 0; step < 8; step++) {
      const float t = float(step) / 8, t2 = t * t, t3 = t2 * t;
      const auto mix = [&](float p, float q, float r, float s) {
        // A Catmull-Rom curve: it is at b when t is 0 and nears c as t nears 1, while a and d only
        // bend it.
        return 0.5f * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t2 + (3 * q - p - 3 * r + s) * t3);
      };
      points.push_back({mix(a.x, b.x, c.x, d.x), mix(a.y, b.y, c.y, d.y)});
    }
  }
  // The steps stop at 7/8, so the last place is added here: 3 places give 17 points.
  points.push_back(places.back());
  return points;
}

std::vector<Vec2> oval(Vec2 middle, float w, float h) {
  std::vector<Vec2> corners;
  for (int i = 0; i < 16; i++) corners.push_back(middle + Vec2{w * std::cos(float(i) * 0.3927f), h * std::sin(float(i) * 0.3927f)});
  return corners;
}
}  // namespace

void drawRoad(Node& below, const std::vector<Vec2>& stages) {
  const auto road = below.add(::make<Polygons>());
  const auto points = way(stages);
  std::vector<Vec2> left, right;
  for (size_t i = 0; i < points.size(); i++) {
    const Vec2 from = points[i ? i - 1 : 0], to = points[std::min(i + 1, points.size() - 1)], run = to - from;
    // At least 1, so that points which coincide don't lead to a division by zero.
    const float length = std::max(1.f, std::hypot(run.x, run.y));
    // Square to the run and 6 long: a run of (30, 40) gives (-4.8, 3.6).
    const Vec2 side{-run.y / length * 6, run.x / length * 6};
    left.push_back(points[i] + kFoot + side);
    right.push_back(points[i] + kFoot - side);
  }
  // The right edge goes in backwards, so that the outline runs round the road instead of crossing
  // it.
  left.insert(left.end(), right.rbegin(), right.rend());
  road->add(left, kEarth, 2, kEdge);
  for (auto& stage : stages) road->add(oval(stage + kFoot, 15, 8), kStone, 2, kEdge);
}
}  // namespace qel::ui
