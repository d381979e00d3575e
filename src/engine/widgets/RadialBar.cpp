#include "engine/widgets/RadialBar.h"

#include <cmath>

#include "engine/Canvas.h"
#include "engine/Faults.h"

RadialBar::RadialBar(std::string_view picture) {
  if (!picture.empty()) setPicture(picture);
}

void RadialBar::setPicture(std::string_view name) {
  if (auto frame = frames::find(name)) picture_ = frame;
  else tellMissing("texture", name);
  if (picture_ && size() == Size{}) setSize(picture_->size);
}

void RadialBar::draw(Canvas& canvas) {
  if (!picture_ || percent_ <= 0) return;
  // The edge of a square met by a ray from its middle, by the share of a full turn.
  const auto edge = [](float turn) {
    const float angle = turn * 2 * float(M_PI), x = std::sin(angle), y = std::cos(angle);
    return Vec2{x, y} * (0.5f / std::max(std::abs(x), std::abs(y))) + Vec2{0.5f, 0.5f};
  };
  const bool drawn = !picture_->texture;  // a drawn tile has no pixels to cut, its colour stands for it
  const auto corner = [&](Vec2 p) { return Vertex{{p.x * size().w, p.y * size().h}, {p.x, 1 - p.y}, drawn ? picture_->color : Color{}}; };
  std::vector<Vertex> corners;
  const float end = percent_ / 100;
  for (float from = 0, to; from < end; from = to) {
    to = std::min(end, std::floor(from * 8 + 1.001f) / 8);  // the corners of the square are eighths of a turn
    for (Vec2 p : {Vec2{0.5f, 0.5f}, edge(from), edge(to)}) corners.push_back(corner(p));
  }
  canvas.triangles(drawn ? nullptr : picture_.get(), corners);
}

void RadialBar::copyLooks(const Node& from) {
  Node::copyLooks(from);
  picture_ = static_cast<const RadialBar&>(from).picture_;
  percent_ = static_cast<const RadialBar&>(from).percent_;
}
