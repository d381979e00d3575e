#include "engine/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <optional>

namespace shapes {
namespace {
constexpr float kSoft = 0.8f;  // width of a soft edge

float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

Color mix(Color a, Color b, float share) {
  const auto part = [share](uint8_t from, uint8_t to) { return uint8_t(std::lround(from + (to - from) * share)); };
  return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

Color clear(Color color) { return {color.r, color.g, color.b, 0}; }

/// The strip between two neighbouring pairs of corners.
void strip(Mesh& mesh, const Vertex& a, const Vertex& b, const Vertex& nextA, const Vertex& nextB) { mesh.insert(mesh.end(), {b, nextB, nextA, a}); }

/// For each point the way to its left side, longer at a corner so that the line keeps its width.
std::vector<Vec2> sides(const std::vector<Vec2>& points, bool closed) {
  const size_t count = points.size();
  const auto side = [&](size_t from) {
    const Vec2 way = points[(from + 1) % count] - points[from];
    const float length = way.length();
    return length > 0 ? Vec2{-way.y / length, way.x / length} : Vec2{};
  };
  std::vector<Vec2> all(count);
  for (size_t i = 0; i < count; i++) {
    const Vec2 before = i > 0 || closed ? side((i + count - 1) % count) : side(i);
    const Vec2 after = i + 1 < count || closed ? side(i) : before;
    const Vec2 sum = before + after;
    const float square = sum.x * sum.x + sum.y * sum.y;
    all[i] = square > 0.5f ? sum * (2 / square) : after;  // a corner too sharp for that stays short
  }
  return all;
}

bool inside(Vec2 p, Vec2 a, Vec2 b, Vec2 c) { return cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0; }
}  // namespace

void fill(Mesh& mesh, const std::vector<Vec2>& outline, Color top, Color bottom, bool soft) {
  if (outline.size() < 3) return;
  const auto [lowest, highest] = std::minmax_element(outline.begin(), outline.end(), [](Vec2 a, Vec2 b) { return a.y < b.y; });
  const float low = lowest->y, height = std::max(highest->y - low, 0.001f);
  std::vector<Vertex> corners;
  float area = 0;
  for (size_t i = 0; i < outline.size(); i++) {
    corners.push_back({outline[i], {}, mix(bottom, top, (outline[i].y - low) / height)});
    area += cross(outline[i], outline[(i + 1) % outline.size()]);
  }
  if (area < 0) std::reverse(corners.begin(), corners.end());

  // Cuts off one corner after the other that has none of the others inside.
  std::vector<size_t> left(corners.size());
  std::iota(left.begin(), left.end(), 0);
  std::optional<std::array<size_t, 3>> open;  // a triangle that may go together with the next one
  while (left.size() > 2) {
    const auto around = [&](size_t i) { return std::array{left[(i + left.size() - 1) % left.size()], left[i], left[(i + 1) % left.size()]}; };
    const auto free = [&](size_t i) {
      const auto [before, middle, after] = around(i);
      const Vec2 a = corners[before].at, b = corners[middle].at, c = corners[after].at;
      return cross(b - a, c - b) > 0 && std::none_of(left.begin(), left.end(), [&](size_t other) {
        const Vec2 p = corners[other].at;
        return p != a && p != b && p != c && inside(p, a, b, c);
      });
    };
    size_t i = 0;
    while (i < left.size() && !free(i)) i++;
    i %= left.size();  // a shape that crosses itself has no such corner: any will do
    const auto now = around(i);
    const auto put = [&](size_t a, size_t b, size_t c, size_t d) { mesh.insert(mesh.end(), {corners[a], corners[b], corners[c], corners[d]}); };
    if (!open) {
      open = now;
    } else {
      // The open triangle was cut off along the way from its first to its last corner; the next one often has that way as a side.
      const auto [a, b, c] = *open;
      const auto third = std::find_if(now.begin(), now.end(), [a = a, c = c](size_t corner) { return corner != a && corner != c; });
      const bool shared = std::count(now.begin(), now.end(), a) && std::count(now.begin(), now.end(), c);
      put(a, b, c, shared ? *third : c);
      open.reset();
      if (!shared) open = now;
    }
    left.erase(left.begin() + long(i));
  }
  if (open) mesh.insert(mesh.end(), {corners[(*open)[0]], corners[(*open)[1]], corners[(*open)[2]], corners[(*open)[2]]});

  if (!soft) return;
  std::vector<Vec2> points;
  for (auto& corner : corners) points.push_back(corner.at);
  const auto side = sides(points, true);
  const auto rim = [&](size_t i) { return Vertex{points[i] - side[i] * kSoft, {}, clear(corners[i].color)}; };
  for (size_t i = 0; i < corners.size(); i++) {
    const size_t next = (i + 1) % corners.size();
    strip(mesh, corners[i], rim(i), corners[next], rim(next));
  }
}

void line(Mesh& mesh, const std::vector<Vec2>& points, bool closed, float width, Color color) {
  if (points.size() < 2) return;
  const auto side = sides(points, closed);
  const float reach = width / 2 + kSoft;
  const float core = width > 3 * kSoft ? width / 2 - kSoft : 0;  // thin lines have none
  for (size_t i = 0; i + (closed ? 0 : 1) < points.size(); i++) {
    const size_t next = (i + 1) % points.size();
    const auto at = [&](size_t point, float way, Color tone) { return Vertex{points[point] + side[point] * way, {}, tone}; };
    for (const float way : {-1.f, 1.f})
      strip(mesh, at(i, core * way, color), at(i, reach * way, clear(color)), at(next, core * way, color), at(next, reach * way, clear(color)));
    if (core > 0) strip(mesh, at(i, -core, color), at(i, core, color), at(next, -core, color), at(next, core, color));
  }
}

void glow(Mesh& mesh, Vec2 middle, const std::vector<Vec2>& rim, Color inner, Color outer) {
  for (size_t i = 0; i < rim.size(); i += 2) {
    const auto at = [&](size_t place) { return Vertex{rim[std::min(place, rim.size()) % rim.size()], {}, outer}; };
    mesh.insert(mesh.end(), {{middle, {}, inner}, at(i), at(i + 1), at(i + 2)});
  }
}
}  // namespace shapes
