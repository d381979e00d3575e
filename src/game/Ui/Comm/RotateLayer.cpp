/*
 * A carousel: items stand evenly on a flat ellipse, turned together by `angle_`. Dragging changes
 * that angle, `place` moves the items to match it, and letting go makes `settle` round it to a
 * whole step, from which `front` tells the item in front.
 */
#include "game/Ui/Comm/RotateLayer.h"

#include <cmath>
#include <numbers>

namespace qel::ui {
namespace {
constexpr float kWhole = 2 * std::numbers::pi_v<float>;
constexpr float kSeconds = 0.3f;
}  // namespace

RotateLayer::RotateLayer(const Node& parent) {
  const float side = parent.size().w * 2 / 3;
  setSize({side, side});
  setTouch({.on = true});
}

// The angle between neighbours; counting at least one item avoids dividing by zero.
float RotateLayer::unit() const { return kWhole / float(std::max<size_t>(1, items_.size())); }

void RotateLayer::addMenuItem(std::unique_ptr<Node> item) {
  item->setPosition({size().w / 2, size().h / 2});
  items_.push_back(add(std::move(item)));
  // Each new item changes the step, so the turn starts over with the first item in front.
  angle_ = 0;
  place(kSeconds);
}

size_t RotateLayer::front() const {
  const auto turned = std::lround(angle_ / unit());
  const auto count = long(std::max<size_t>(1, items_.size()));
  // Turning forward brings earlier items to the front: with 5 items and one step, -1 becomes 4.
  // The added count keeps the remainder from being negative.
  return size_t(((-turned) % count + count) % count);
}

void RotateLayer::place(float seconds) {
  for (size_t i = 0; i < items_.size(); i++) {
    const float turn = float(i) * unit() + angle_, near = std::cos(turn);
    const Vec2 at{size().w / 2 + size().w / 3 * std::sin(turn), size().h / 2 - size().h / 8 * near};
    const auto& item = items_[i];
    // The front item stands lowest and so gets the highest order; it has full size and opacity
    // 255, the rearmost half size and 129.
    item->setZ(-int(at.y));
    item->run(act::together({act::moveTo(seconds, at), act::fadeTo(seconds, int(192 + 63 * near)), act::scaleTo(seconds, 0.75f + 0.25f * near)}));
  }
}

bool RotateLayer::onTouch(TouchPhase phase, const Touch& touch) {
  // Movements still running would pull against the finger.
  for (auto& item : items_) item->stopActions();
  if (phase == TouchPhase::Moved) {
    // Dragging by half the layer's width turns by one item.
    angle_ += (touch.now.x - touch.previous.x) / (size().w / 2) * unit();
    place(0);
  } else if (phase != TouchPhase::Began) {
    settle(touch.now.x - touch.start.x);
  }
  return true;
}

/// Comes to rest on an item: a third of the way is enough in the direction of the drag.
void RotateLayer::settle(float drag) {
  angle_ = std::fmod(std::fmod(angle_, kWhole) + kWhole, kWhole);
  // With 5 items, 0.4 steps to the right gives floor(1.07) = 1, but 0.3 falls back to 0. To the
  // left, -0.4 has become 4.6 and gives 4, while -0.3 returns to 5, the full turn.
  angle_ = std::floor(angle_ / unit() + (drag > 0 ? 2 / 3.f : 1 / 3.f)) * unit();
  place(kSeconds);
}
}  // namespace qel::ui
