#include "engine/widgets/Bar.h"

#include "engine/Canvas.h"
#include "engine/Log.h"
#include "engine/Skin.h"

void Bar::setLook(const std::string& look) {
  trough_ = &skin::box(look);
  fill_ = &skin::box(look, "fill");
}

void Bar::setPicture(std::string_view name) {
  if (auto frame = frames::find(name)) picture_ = frame;
  else cclog("picture %s is missing", std::string(name).c_str());
}

void Bar::draw(Canvas& canvas) {
  constexpr float kEdge = 2;  // of the trough
  if (!picture_) canvas.box(*trough_, {0, 0, size().w, size().h});
  const float share = percent_ / 100, edge = picture_ ? 0 : kEdge;
  if (share <= 0) return;
  Rect part{0, 0, 1, 1};  // of the whole bar
  (from_ == From::Left || from_ == From::Right ? part.w : part.h) = share;
  if (from_ == From::Right) part.x = 1 - share;
  if (from_ == From::Top) part.y = 1 - share;
  const float width = size().w - 2 * edge, height = size().h - 2 * edge;
  const Rect place{edge + part.x * width, edge + part.y * height, part.w * width, part.h * height};
  if (!picture_) return canvas.box(*fill_, place);
  if (!picture_->texture) return canvas.picture(*picture_, place);
  const auto corner = [&](float x, float y) {
    return Vertex{{place.x + x * place.w, place.y + y * place.h}, {part.x + x * part.w, 1 - part.y - y * part.h}, {}};
  };
  canvas.triangles(picture_.get(), {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 0), corner(1, 1), corner(0, 1)});
}

void Bar::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Bar&>(from);
  trough_ = other.trough_;
  fill_ = other.fill_;
  picture_ = other.picture_;
  percent_ = other.percent_;
  from_ = other.from_;
}
