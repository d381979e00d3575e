/*
 * Moves one inner node behind a clipped view by an offset that counts right and down from the
 * content's upper left corner. Touches, the wheel and calls choose a motion; tick() carries it on
 * and turns ticking off once there is none. Drag follows the finger, Glide runs on with its speed,
 * and Timed goes from from_ to to_. moveTo() tells the handler, while settleAt(), shift() and
 * stop() are silent. Layout limits the offset again when sizes change.
 */
#include "engine/widgets/ScrollView.h"

#include <cmath>

#include "engine/Director.h"
#include "engine/LayoutBox.h"

namespace {
constexpr float kStart = 12;        // a finger that moved less still presses
// After a second e^-3.5, about 3 percent, of the speed is left.
constexpr float kFriction = 3.5f;   // share of its speed that a gliding view loses in a second, as an exponent
constexpr float kSpring = 12;       // the same for the way back from beyond an end
constexpr float kSlow = 15;         // a view slower than this stands
constexpr float kGive = 0.4f;       // how far it follows a finger beyond an end

/// How large what scrolls is in the view.
Size shownSize(const Node& inner) { return {inner.size().w * inner.scaleX(), inner.size().h * inner.scaleY()}; }
}  // namespace

ScrollView::ScrollView(Direction direction) : direction_(direction) {
  setClipping(true);
  setTouch({.on = true, .early = true});
}

Node& ScrollView::inner() {
  if (inner_) return *inner_;
  // A node that already has a child, such as a filled copy, takes that one as its content. inner_
  // must be set before setDirection(), which otherwise only notes the direction.
  inner_ = children().empty() ? add(make<Node>()) : Ref<Node>(children().front().get());
  inner_->setAnchor({0, 0});
  setDirection(direction_);
  return *inner_;
}

void ScrollView::setDirection(Direction direction) {
  direction_ = direction;
  if (!inner_) return;
  LayoutBox& box = inner_->box();
  box.flow = direction == Direction::Vertical ? LayoutBox::Flow::Column : direction == Direction::Horizontal ? LayoutBox::Flow::Row : LayoutBox::Flow::Free;
  box.align = {direction == Direction::Horizontal ? 0 : 0.5f, direction == Direction::Vertical ? 1 : 0.5f};
  box.x.part = direction == Direction::Vertical;
  box.y.part = direction == Direction::Horizontal;
  box.x.fit = direction != Direction::Vertical;
  box.y.fit = direction != Direction::Horizontal;
  inner_->markLayout();
}

Vec2 ScrollView::reach() {
  inner();
  // Lays out first, so that rows added just now count. Content 1000 high in a view of 400 can then
  // scroll by 600.
  arrange(*this);
  const Size whole = shownSize(*inner_);
  return {std::max(0.f, whole.w - size().w), std::max(0.f, whole.h - size().h)};
}

Vec2 ScrollView::clamped(Vec2 offset) {
  const Vec2 most = reach();
  return {std::clamp(offset.x, 0.f, most.x), std::clamp(offset.y, 0.f, most.y)};
}

Vec2 ScrollView::percent() {
  const Vec2 most = reach();
  // A direction with nothing to scroll gives 0 instead of dividing by 0.
  return {most.x > 0 ? offset_.x / most.x * 100 : 0, most.y > 0 ? offset_.y / most.y * 100 : 0};
}

Vec2 ScrollView::atPercent(Vec2 percent) {
  const Vec2 most = reach();
  return clamped({direction_ == Direction::Vertical ? 0 : most.x * percent.x / 100, direction_ == Direction::Horizontal ? 0 : most.y * percent.y / 100});
}

void ScrollView::jumpTo(Vec2 percent) { goTo(atPercent(percent)); }

void ScrollView::goTo(Vec2 offset) {
  // Ends a running motion first, or its next tick would carry the view away again.
  stop(offset_);
  moveTo(clamped(offset));
}

void ScrollView::scrollTo(Vec2 percent, float seconds, bool eased) { glideTo(atPercent(percent), seconds, eased); }

void ScrollView::glideTo(Vec2 offset, float seconds, bool eased) {
  from_ = offset_;
  to_ = offset;
  time_ = 0;
  duration_ = seconds;
  eased_ = eased;
  motion_ = Motion::Timed;
  setTicking(true);
}

/// The ends that this offset lies at or beyond; a view with nothing to scroll stands at both.
int ScrollView::ends(Vec2 offset) {
  const Vec2 most = reach();
  const auto bit = [](ScrollEvent event, bool on) { return int(on) << int(event); };
  int at = 0;
  // Half a unit of tolerance lets an end count as reached despite rounding.
  if (direction_ != Direction::Horizontal) at |= bit(ScrollEvent::Top, offset.y <= 0.5f) | bit(ScrollEvent::Bottom, offset.y >= most.y - 0.5f);
  if (direction_ != Direction::Vertical) at |= bit(ScrollEvent::Left, offset.x <= 0.5f) | bit(ScrollEvent::Right, offset.x >= most.x - 0.5f);
  return at;
}

void ScrollView::moveTo(Vec2 offset) {
  if (offset == offset_) return;
  const int before = ends_;
  // Only the ends that lie in the direction of the movement can be arrived at.
  int toward = 0;
  if (offset.y != offset_.y) toward |= 1 << int(offset.y < offset_.y ? ScrollEvent::Top : ScrollEvent::Bottom);
  if (offset.x != offset_.x) toward |= 1 << int(offset.x < offset_.x ? ScrollEvent::Left : ScrollEvent::Right);
  settleAt(offset);
  const Ref<Node> self = this;
  const auto tell = [&](ScrollEvent event) {
    const auto handler = handler_;  // it may replace itself
    if (handler) handler(event);
    return bool(self);
  };
  // Fixed before anybody is told, since a handler may move the view and change ends_. Going from
  // 590 to 600 with a reach of 600 reports Bottom; going on from 599.6 doesn't, as that already
  // counted as the end.
  const int arrived = ends_ & ~before & toward;
  // A handler may end the view; tell() then gives false and nothing of it is touched any more.
  if (!tell(ScrollEvent::Scrolling)) return;
  for (const auto event : {ScrollEvent::Top, ScrollEvent::Bottom, ScrollEvent::Left, ScrollEvent::Right})
    if (arrived >> int(event) & 1 && !tell(event)) return;
}

void ScrollView::settleAt(Vec2 offset) {
  offset_ = offset;
  // Must precede place(), which uses inner_ unchecked: ends() makes sure through reach() that it
  // exists.
  ends_ = ends(offset);
  place();
}

void ScrollView::shift(Vec2 by) {
  // All of these are offsets in the same content. Moved together, they keep a timed glide on its
  // course and the finger's speed free of a jump.
  for (Vec2* place : {&offset_, &lastTick_, &from_, &to_}) *place += by;
}

void ScrollView::stop(Vec2 offset) {
  motion_ = Motion::None;
  offset_ = offset;
}

void ScrollView::place() {
  // The node's y counts upward from its lower edge, the offset downward from the top. With 1000 in
  // a view of 400, offset 0 puts the node at -600, so the tops meet, and offset 600 puts it at 0.
  inner_->setPosition({-offset_.x, size().h - shownSize(*inner_).h + offset_.y});
  hideWhatIsOut();
}

/// Long lists are cheap when only the rows in view are drawn.
void ScrollView::hideWhatIsOut() {
  const float scale = inner_->scaleX();
  // The view in the content's own units, before scaling and with y up: content 1000 high at scale
  // 1, offset 100 and a view of 400 give 500 to 900.
  const Rect view{offset_.x / scale, inner_->size().h - (offset_.y + size().h) / scale, size().w / scale, size().h / scale};
  for (auto& child : inner_->children()) {
    const Rect box = child->boundingBox();
    child->setOutOfView(box.x > view.x + view.w || box.x + box.w < view.x || box.y > view.y + view.h || box.y + box.h < view.y);
  }
}

void ScrollView::onLayout() {
  if (!inner_) return;
  const Size own = inner_->size();
  if (direction_ == Direction::Both && own.w > 0 && own.h > 0) inner_->setScale(std::max({1.f, size().w / own.w, size().h / own.h}));  // a map covers the view
  // A dragged or gliding view may stand beyond an end; limiting it here would make it snap back
  // instead of springing.
  const bool held = motion_ == Motion::Drag || motion_ == Motion::Glide;
  const Size whole = shownSize(*inner_);
  const Vec2 most{std::max(0.f, whole.w - size().w), std::max(0.f, whole.h - size().h)};
  if (!held)
    for (Vec2* at : {&offset_, &from_, &to_}) *at = {std::clamp(at->x, 0.f, most.x), std::clamp(at->y, 0.f, most.y)};
  // Set without telling anybody: an end that moves to the view through layout isn't an arrival.
  ends_ = ends(offset_);
  place();
}

/// Takes the touch for itself and follows the finger.
void ScrollView::grab() {
  Director::get().touches().steal(finger_, *this);
  motion_ = Motion::Drag;
  speed_ = {};
  lastTick_ = offset_;
  ends_ = 0;  // a pull at an end counts as arriving there once more
  setTicking(true);
}

/// Moves with the finger, once it has gone far enough in a direction that scrolls.
void ScrollView::follow(const Touch& touch) {
  // Before the drag the whole way since the touch began counts, during it only the last step.
  Vec2 way = nodeFromWorld(touch.now) - nodeFromWorld(motion_ == Motion::Drag ? touch.previous : touch.start);
  if (motion_ != Motion::Drag) {
    const float x = std::abs(way.x), y = std::abs(way.y), length = way.length();
    // The finger must move more along the view's direction than across it, so that a view
    // scrolling the other way can take the touch.
    const bool mine = direction_ == Direction::Both || (direction_ == Direction::Vertical ? y > x : x > y);
    if (length <= kStart || !mine || !draggable_ || (!bounce_ && reach() == Vec2{})) return;
    grab();
    // Takes off the way spent on the threshold, so the content doesn't jump: after 20 units it
    // moves by 8.
    way = way * ((length - kStart) / length);
  }
  Vec2 to = offset_ + Vec2{direction_ == Direction::Vertical ? 0 : -way.x, direction_ == Direction::Horizontal ? 0 : way.y};
  if (!bounce_) to = clamped(to);
  else if (!(offset_ == clamped(offset_))) to = offset_ + (to - offset_) * kGive;
  moveTo(to);
}

bool ScrollView::onTouch(TouchPhase phase, const Touch& touch) {
  if (!Node::onTouch(phase, touch)) return false;
  if (phase == TouchPhase::Began) {
    if (motion_ == Motion::Drag) return false;  // one finger is enough
    finger_ = touch.id;
    if (motion_ == Motion::Glide) grab();  // a touch stops a gliding view and presses nothing
    return true;
  }
  if (touch.id != finger_) return true;
  if (phase == TouchPhase::Moved) {
    follow(touch);
    return true;
  }
  // The finger never became a drag, so the press is left to whatever lies below it.
  if (motion_ != Motion::Drag) return true;
  motion_ = Motion::Glide;
  // Speed that fades by kFriction covers speed / kFriction in all: 700 a second runs on for 200.
  // If restingPlace() names another goal, a timed glide goes there instead.
  const Vec2 goal = offset_ + speed_ * (1 / kFriction), rest = restingPlace(goal);
  if (!(rest == goal)) glideTo(rest, 0.25f, true);
  return true;
}

bool ScrollView::onWheel(float notches) {
  constexpr float kNotch = 80;
  if (direction_ == Direction::Both || !draggable_ || reach() == Vec2{}) return false;  // what scrolls both ways is a map
  const Vec2 way = direction_ == Direction::Vertical ? Vec2{0, 1} : Vec2{1, 0};
  // Counts on from the goal of a glide under way, so quick notches add up: two of them lead to
  // 160, not to 80 past wherever the first had got.
  glideTo(clamped((motion_ == Motion::Timed ? to_ : offset_) - way * (notches * kNotch)), 0.2f, true);
  return true;
}

void ScrollView::tick(float seconds) {
  if (seconds <= 0) return;
  if (motion_ == Motion::Drag) {
    // Mixes the old speed with the newest, which evens out jerky touches: 10 units in 0.02 seconds
    // from rest give 300, the same again 420. A finger held still lets it fall to 0.4 of itself
    // with each tick.
    speed_ = speed_ * 0.4f + (offset_ - lastTick_) * (0.6f / seconds);
    lastTick_ = offset_;
  } else if (motion_ == Motion::Timed) {
    time_ += seconds;
    // Eased, it starts fast and ends slowly: at half the time 1 - 0.5^3 = 0.875 of the way is
    // done. A duration of 0 arrives with the first tick.
    const float t = duration_ > 0 ? std::min(1.f, time_ / duration_) : 1, way = eased_ ? 1 - (1 - t) * (1 - t) * (1 - t) : t;
    // Cleared before moveTo(), so that a glide started by the handler isn't wiped out, and ticking
    // goes on for it.
    if (t >= 1) motion_ = Motion::None;
    moveTo(t >= 1 ? to_ : from_ + (to_ - from_) * way);
  } else if (motion_ == Motion::Glide) {
    const Vec2 inside = clamped(offset_);
    Vec2 to = offset_;
    if (!(inside == offset_)) {  // springs back
      // The exponential makes the way back independent of the frame rate: 100 beyond an end shrink
      // to about 30 in 0.1 seconds, in one tick or in several.
      to = inside + (offset_ - inside) * std::exp(-kSpring * seconds);
      if ((to - inside).length() < 0.5f) to = inside;
      speed_ = speed_ * std::exp(-kSpring * seconds);
    }
    to += speed_ * seconds;
    speed_ = speed_ * std::exp(-kFriction * seconds);
    if (!bounce_) to = clamped(to);
    if (speed_.length() < kSlow) {
      speed_ = {};
      // Beyond an end it goes on without speed until the spring has brought it inside.
      if (clamped(to) == to) motion_ = Motion::None;
    }
    moveTo(to);
  }
  if (motion_ == Motion::None) setTicking(false);
}

void ScrollView::copyLooks(const Node& from) {
  // inner_ isn't taken over, as it belongs to the other view; inner() finds the copy's own. The
  // handler and the motion stay behind too.
  Panel::copyLooks(from);
  const auto& other = static_cast<const ScrollView&>(from);
  direction_ = other.direction_;
  bounce_ = other.bounce_;
  draggable_ = other.draggable_;
}
