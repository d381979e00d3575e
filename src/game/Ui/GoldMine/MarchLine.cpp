/*
 * Draws an army's way as evenly spaced arrow heads. The constructor makes the node as long as the
 * way and turns it about its start, so draw() only places pictures along its own x axis.
 */
#include "game/Ui/GoldMine/MarchLine.h"

#include <cmath>
#include <numbers>

#include "engine/Canvas.h"

namespace qel::ui {
namespace {
constexpr float kBetween = 30;
}

MarchLine::MarchLine(Vec2 from, Vec2 to, Color color) : head_(frames::find("gold_march.png")) {
  const Vec2 way = to - from;
  setSize({way.length(), head_ ? head_->size.h : 0});
  setAnchor({0, 0.5f});
  setPosition(from);
  // The angle is negated because atan2 counts against the clock and the node's rotation with it: a
  // way straight up gives -90.
  setRotation(-std::atan2(way.y, way.x) * 180 / float(std::numbers::pi));
  setColor(color);
}

void MarchLine::draw(Canvas& canvas) {
  if (!head_) return;
  const Size head = head_->size;
  // At least one head, and the last one ends at the goal: a way of 100 gets three, with their tips
  // at about 33, 67 and 100.
  const int heads = std::max(1, int(size().w / kBetween));
  for (int i = 1; i <= heads; i++) {
    const Rect place{size().w * float(i) / float(heads) - head.w, 0, head.w, head.h};
    if (canvas.sees(place)) canvas.picture(*head_, place);
  }
}
}  // namespace qel::ui
