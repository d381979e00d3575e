#include "engine/widgets/Shade.h"

#include "engine/Canvas.h"
#include "engine/Log.h"

void Shade::setHole(std::string_view picture, Vec2 middle, Size size) {
  picture_ = frames::find(picture);
  if (!picture_) cclog("picture %s is missing", std::string(picture).c_str());
  if (size == Size{} && picture_) size = picture_->size;
  hole_ = {0, 0, size.w, size.h};
  moveHole(middle);
}

void Shade::draw(Canvas& canvas) {
  std::vector<Vertex> corners;
  const auto box = [&](float left, float low, float right, float top) {
    if (right <= left || top <= low) return;
    for (Vec2 p : {Vec2{left, low}, {right, low}, {right, top}, {left, low}, {right, top}, {left, top}}) corners.push_back({p, {}, shade_});
  };
  const float left = std::clamp(hole_.x, 0.f, size().w), right = std::clamp(hole_.x + hole_.w, 0.f, size().w);
  const float low = std::clamp(hole_.y, 0.f, size().h), top = std::clamp(hole_.y + hole_.h, 0.f, size().h);
  box(0, 0, size().w, low);
  box(0, top, size().w, size().h);
  box(0, low, left, top);
  box(right, low, size().w, top);
  canvas.triangles(nullptr, corners);
  if (!picture_ || !picture_->texture || right <= left || top <= low) return;
  canvas.program("hole");  // draws where the picture has nothing
  canvas.picture(*picture_, hole_, shade_);
  canvas.program("");
}

void Shade::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Shade&>(from);
  shade_ = other.shade_;
  picture_ = other.picture_;
  hole_ = other.hole_;
}
