/*
 * Does the arithmetic of rectangles and affine maps.
 */
#include "engine/Geometry.h"

#include <algorithm>
#include <cmath>

float Vec2::length() const { return std::hypot(x, y); }

Rect Rect::cut(const Rect& o) const {
  const float left = std::max(x, o.x), low = std::max(y, o.y);
  // {0, 0, 10, 10} cut with {6, 4, 10, 10} gives {6, 4, 4, 6}; without overlap a side is 0, never
  // negative.
  return {left, low, std::max(0.f, std::min(x + w, o.x + o.w) - left), std::max(0.f, std::min(y + h, o.y + o.h) - low)};
}

Affine Affine::operator*(const Affine& i) const {
  // The right map is applied first.
  return {a * i.a + c * i.b, b * i.a + d * i.b, a * i.c + c * i.d, b * i.c + d * i.d, a * i.tx + c * i.ty + tx, b * i.tx + d * i.ty + ty};
}

Affine Affine::inverted() const {
  const float det = a * d - b * c;
  // A flattened map has no inverse and gives a default one.
  if (det == 0) return {};
  return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
}

Rect Affine::around(const Rect& r) const {
  // Turning can make any corner the outermost, so all four count.
  const Vec2 p[] = {*this * Vec2{r.x, r.y}, *this * Vec2{r.x + r.w, r.y}, *this * Vec2{r.x, r.y + r.h}, *this * Vec2{r.x + r.w, r.y + r.h}};
  auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
  auto [low, high] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
  return {left, low, right - left, high - low};
}
