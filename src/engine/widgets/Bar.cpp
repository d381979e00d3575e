/*
 * Draws the filled share of a bar and moves it to a new value over time. runTo() sets the goal and
 * switches ticking on, and tick() switches it off on arrival.
 */
#include "engine/widgets/Bar.h"

#include "engine/Canvas.h"
#include "engine/Faults.h"
#include "engine/Skin.h"

void Bar::setLook(const std::string& look) { look_ = &skin::box(look); }

void Bar::setPicture(std::string_view name) {
  if (auto frame = frames::find(name)) picture_ = frame;
  else tellMissing("texture", name);
}

void Bar::runTo(float percent, float seconds, std::function<void()> ended) {
  to_ = std::clamp(percent, 0.f, 100.f);
  left_ = seconds;
  setTicking(true);
  // The old callback runs last, when the new run is fully set up, so it may start yet another.
  const auto before = std::exchange(ended_, std::move(ended));
  if (before) before();
}

void Bar::tick(float seconds) {
  // Keeps an even speed: from 0 to 100 in 1 s, steps of 0.25 s give 25, then 25 + 75 / 3 = 50.
  // With no time given it arrives at the next tick.
  percent_ = seconds < left_ ? percent_ + (to_ - percent_) * seconds / left_ : to_;
  left_ -= seconds;
  if (left_ > 0) return;
  setTicking(false);
  // Emptied before the call, so a run started in it keeps its own callback.
  if (const auto ended = std::exchange(ended_, nullptr)) ended();
}

void Bar::draw(Canvas& canvas) {
  const float share = percent_ / 100;
  if (share <= 0) return;
  Rect part{0, 0, 1, 1};  // of the whole bar
  (from_ == From::Left || from_ == From::Right ? part.w : part.h) = share;
  if (from_ == From::Right) part.x = 1 - share;
  if (from_ == From::Top) part.y = 1 - share;
  const Rect place{part.x * size().w, part.y * size().h, part.w * size().w, part.h * size().h};
  if (!picture_) return canvas.box(*look_, place);
  if (!picture_->texture) return canvas.picture(*picture_, place);
  const auto corner = [&](float x, float y) {
    return Vertex{{place.x + x * place.w, place.y + y * place.h}, {part.x + x * part.w, 1 - part.y - y * part.h}, {}};
  };
  canvas.triangles(picture_.get(), {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 0), corner(1, 1), corner(0, 1)});
}

void Bar::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Bar&>(from);
  look_ = other.look_;
  picture_ = other.picture_;
  percent_ = other.percent_;
  from_ = other.from_;
}
