/*
 * Turns touches on a layer into moves of the map node, whose position is its middle. One finger
 * goes to drag(), two go to pinch(), and a lifted finger may start glide() on the updater. They
 * share lastMove, the last step really made, which decides whether a glide starts and how it
 * fades. Positions set by touch or by show() pass through bounded(), and zooming stays at or above
 * least().
 */
#include "game/Ui/MainCity/CityMap.h"

#include <cmath>

#include "engine/Director.h"

namespace qel::ui {
namespace {
constexpr float kMaxZoom = 1.3f, kFlick = 5, kRest = 2, kSlowing = 1.2f;
constexpr float kRightEdge = 50;  // so much of the map stays beyond the screen's right edge
}  // namespace

CityMap::CityMap(Layer& owner, const Ref<Node>& map) : map_(map) {
  owner.add(make<Node>(), -1, "_touchLayer")->setFingersHandler([this](TouchPhase phase, const std::vector<Touch>& down) {
    switch (phase) {
      case TouchPhase::Began:
        // Makes the next reading of two fingers a starting point, not a change to act on.
        pinchStarts_ = true;
        // A glide still running would pull against the finger.
        updater->remove(glide_);
        if (onBegan) onBegan();
        break;
      case TouchPhase::Moved:
        if (down.size() == 1) drag(down[0].now - down[0].previous);
        else if (down.size() > 1) pinch(down[0].now, down[1].now);
        break;
      case TouchPhase::Ended:
        if (onEnded) onEnded();
        // Needs a last step of more than 5 on one axis. Pinching clears lastMove, so lifting
        // fingers right after a zoom starts no glide.
        if (down.size() == 1 && lastMove && (std::abs(lastMove->x) > kFlick || std::abs(lastMove->y) > kFlick))
          glide_ = updater->continue_([this] { glide(); }, 2);
        break;
      case TouchPhase::Canceled: break;
    }
  });
}

float CityMap::least() const {
  // A screen of 1136 x 640 over a map of 1000 x 700 gives the larger of 1, 1.136 and 0.914, so
  // 1.136.
  const Size screen = Director::get().visibleSize(), map = map_->size();
  return std::max({1.f, screen.w / map.w, screen.h / map.h});
}

void CityMap::reset() {
  const Size screen = Director::get().visibleSize();
  map_->setPosition({screen.w / 2, screen.h / 2});
  map_->setScale(least());
}

void CityMap::keepInBounds() {
  if (map_->scaleX() >= 1) map_->setScale(std::max(map_->scaleX(), least()));  // the guide shows the whole land smaller
  map_->setPosition(bounded(map_->position()));
}

void CityMap::show(const Node& place) {
  constexpr float kSide = 150, kTop = 140, kBottom = 200, kTime = 0.35f;  // what lies over the map
  bool below = false;
  // Climbs from the place through its parents; a node that isn't on the map moves nothing.
  for (const Node* node = &place; node; node = node->parent()) below = below || node == map_.get();
  const Size screen = Director::get().visibleSize();
  // The box is cut to the part of the screen left free. If the cut changes nothing, the place is
  // wholly in view.
  const Rect box = place.worldBox(), seen = box.cut({kSide, kBottom, screen.w - 2 * kSide, screen.h - kTop - kBottom});
  if (!below || seen == box) return;
  updater->remove(glide_);
  // The step would bring the place to the middle of the screen; bounded() shortens it near the
  // map's borders.
  map_->run(act::sineInOut(act::moveTo(kTime, bounded(map_->position() + Vec2{screen.w / 2, screen.h / 2} - box.middle()))));
}

Vec2 CityMap::bounded(Vec2 middle) const {
  // The size is taken at the smallest scale, not the present one, so zooming in doesn't widen the
  // range.
  const Size screen = Director::get().visibleSize(), map{map_->size().w * least(), map_->size().h * least()};
  // With a screen 1000 wide, a map of 2000 may have its middle from 50 to 1000. A map of 1030
  // gives 535 to 515, a range std::clamp must not be given, so the screen's middle is used.
  const auto within = [](float at, float low, float high, float otherwise) { return low > high ? otherwise : std::clamp(at, low, high); };
  return {within(middle.x, screen.w + kRightEdge - map.w / 2, map.w / 2, screen.w / 2), within(middle.y, screen.h - map.h / 2, map.h / 2, screen.h / 2)};
}

void CityMap::drag(Vec2 step) {
  pinchStarts_ = true;
  const Vec2 from = map_->position();
  map_->setPosition(bounded(from + step * (1 / map_->scaleX())));
  // Measured after bounding: a finger pushing against the border yields no step, and so no glide.
  lastMove = map_->position() - from;
}

void CityMap::pinch(Vec2 first, Vec2 second) {
  lastMove.reset();
  const Vec2 middle = (first + second) * 0.5f;
  // At least 1, because the next reading divides by it.
  const float distance = std::max(1.f, std::hypot(first.x - second.x, first.y - second.y));
  // The first reading just records distance and offset. Later ones scale by the ratio: fingers
  // going from 200 to 220 apart turn scale 1 into 1.1. The upper limit rises with least(), so the
  // clamp's range stays valid on large screens.
  if (!std::exchange(pinchStarts_, false)) {
    map_->setScale(std::clamp(map_->scaleX() * distance / distance_, least(), std::max(kMaxZoom, least())));
    map_->setPosition(bounded(middle - offset_));
  }
  distance_ = distance;
  offset_ = middle - map_->position();
}

// Each call makes a step 1.2 times smaller than the one before: 6 becomes 5, then 4.17, and so on
// to 1.67. Once both axes are at 2 or less, one more step is made and the glide ends. At a border
// the step is cut short, which ends it sooner.
void CityMap::glide() {
  const bool last = std::abs(lastMove->x) <= kRest && std::abs(lastMove->y) <= kRest;
  const Vec2 from = map_->position();
  map_->setPosition(bounded(from + *lastMove * (last ? 1 : 1 / kSlowing)));
  lastMove = map_->position() - from;
  if (!last) return;
  updater->remove(glide_);
  lastMove.reset();
}
}  // namespace qel::ui
