/*
 * Paints a dim colour over the node's box except for a hole, which is either a box with round
 * corners or the shape of a picture. The dim part is gathered as triangles and handed to the
 * canvas at once; a picture's hole is then painted into the gap that was left. Both kinds share
 * the rectangle `hole_`, so it can be moved whatever its shape.
 */
#include "engine/widgets/Shade.h"

#include <cmath>

#include "engine/Canvas.h"
#include "engine/Faults.h"

void Shade::setHole(std::string_view picture, Vec2 middle, Size size) {
  picture_ = frames::find(picture);
  if (!picture_) tellMissing("texture", picture);
  if (size == Size{} && picture_) size = picture_->size;
  hole_ = {middle.x - size.w / 2, middle.y - size.h / 2, size.w, size.h};
}

void Shade::draw(Canvas& canvas) {
  std::vector<Vertex> corners;
  const auto box = [&](float left, float low, float right, float top) {
    if (right <= left || top <= low) return;
    for (Vec2 p : {Vec2{left, low}, {right, low}, {right, top}, {left, low}, {right, top}, {left, top}}) corners.push_back({p, {}, shade_});
  };
  // Clamped to the node, so that a hole reaching outside leaves no strip beyond the box. In a node
  // 100 wide, a hole from 80 to 130 gives left 80 and right 100, and the right strip is empty.
  const float left = std::clamp(hole_.x, 0.f, size().w), right = std::clamp(hole_.x + hole_.w, 0.f, size().w);
  const float low = std::clamp(hole_.y, 0.f, size().h), top = std::clamp(hole_.y + hole_.h, 0.f, size().h);
  // Below and above at full width, then left and right at the hole's height: the strips must not
  // overlap, or a translucent shade would be darker there.
  box(0, 0, size().w, low);
  box(0, top, size().w, size().h);
  box(0, low, left, top);
  box(right, low, size().w, top);
  if (!picture_) roundOff(corners);
  canvas.triangles(nullptr, corners);
  if (!picture_ || !picture_->texture || right <= left || top <= low) return;
  canvas.program("hole");  // draws where the picture has nothing
  canvas.picture(*picture_, hole_, shade_);
  canvas.program("");
}

/// Fills what lies between the corners of the hole and their arcs.
void Shade::roundOff(std::vector<Vertex>& corners) const {
  constexpr int kParts = 6;
  // At most half of each side, so that arcs don't cross: a hole 16 wide gets a radius of 8.
  const float round = std::min({12.f, hole_.w / 2, hole_.h / 2});
  for (const Vec2 side : {Vec2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}) {
    const Vec2 corner = hole_.middle() + Vec2{side.x * hole_.w / 2, side.y * hole_.h / 2};
    const auto onArc = [&](int part) {
      // A quarter turn, from the hole's upright side to its level one.
      const float angle = float(part) / kParts * 1.5707963f;
      return corner + Vec2{side.x * round * (std::cos(angle) - 1), side.y * round * (std::sin(angle) - 1)};
    };
    for (int part = 0; part < kParts; part++)
      for (Vec2 p : {corner, onArc(part), onArc(part + 1)}) corners.push_back({p, {}, shade_});
  }
}

void Shade::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Shade&>(from);
  shade_ = other.shade_;
  picture_ = other.picture_;
  hole_ = other.hole_;
}
