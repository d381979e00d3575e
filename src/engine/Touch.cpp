/*
 * Routes fingers and the mouse wheel to the nodes of the running scene. `began` walks the tree
 * front to back, asks the nodes under the finger and notes in `held_` who claimed it; moves and
 * ends then go to those nodes without a new search. `ended` turns a short press into a tap that
 * remembers what lay around it, and `meant` checks new presses against such taps until `frame` has
 * let them run out. Handlers may change the scene or the touches, so lists are copied before nodes
 * are told and state is looked up again afterwards.
 */
#include "engine/Touch.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Keyboard.h"
#include "engine/LayoutBox.h"
#include "engine/Log.h"
#include "engine/Node.h"

namespace {
constexpr double kRate = 45;    // frames a second, unless the phone is slow
constexpr float kThumb = 100;   // two taps that lie nearer to each other are for the same thing
constexpr float kStill = 20;    // what has moved less stands where it stood
constexpr float kSlip = 40;     // a finger that went further didn't tap

/// Calls with every node in front-to-back order that a finger at this place, or anywhere, could reach; ends at the first true.
/// Those that want to be asked before their children come twice, first with `early`.
bool frontToBack(Node& node, const Vec2* world, const std::function<bool(Node&, bool early)>& f) {
  if (!node.visible()) return false;
  if (node.touch().early && f(node, true)) return true;
  // A clipping node that the finger misses hides its children from the search but is still asked
  // itself. Without a place nothing is skipped for clipping.
  if (!node.clipping() || !world || node.worldBox().contains(*world)) {
    const auto children = node.childList();
    // This relies on the children being sorted by z. With z values -1, 0 and 2 the order is 2, 0,
    // the node itself, then -1.
    const auto behind = std::find_if(children.begin(), children.end(), [](Node* child) { return child->z() >= 0; });
    for (auto child = children.end(); child != behind;)
      if (frontToBack(**--child, world, f)) return true;
    if (f(node, false)) return true;
    for (auto child = behind; child != children.begin();)
      if (frontToBack(**--child, world, f)) return true;
    return false;
  }
  return f(node, false);
}

bool isBelow(const Node* node, const Node& top) {
  for (; node; node = node->parent())
    if (node == &top) return true;
  return false;
}

/// The part of a node that can be seen.
Rect seenBox(const Node& node) {
  const Size screen = Director::get().visibleSize();
  Rect seen = node.worldBox().cut({0, 0, screen.w, screen.h});
  // Every clipping ancestor cuts the box further, so a row scrolled out of its list ends up with
  // no width or height, which callers test for.
  for (const Node* above = node.parent(); above; above = above->parent())
    if (above->clipping()) seen = seen.cut(above->worldBox());
  return seen;
}

/// The running scene with what has opened since the last frame in its place.
Scene* laidOut() {
  Scene* scene = Director::get().running();
  if (scene) arrange(*scene);
  return scene;
}

bool on(Node& node, Vec2 world) { return node.touch().anywhere || node.hit(node.nodeFromWorld(world)); }

bool tell(Node& node, TouchPhase phase, const Touch& touch) {
  // Stays false if the handler doesn't get as far as returning a value.
  bool claimed = false;
  guarded("touch", [&] { claimed = node.onTouch(phase, touch); });
  return claimed;
}
}  // namespace

// A frame counts as its time at 45 a second, from 1 up to a quarter of all. With 15 frames, 1/60 s
// gives 0.75 and counts as 1, 1/15 s counts as 3, and a pause of a second counts as 3.75.
// `frames_` must be at least 4, since `clamp` needs its upper bound not to lie under the lower.
double TapMoment::present() const { return began_ ? std::clamp((steadySeconds() - began_) * kRate, 1., frames_ / 4.) : 0; }

void TapMoment::frame() {
  counted_ += present();
  began_ = steadySeconds();
}

// The half frame lets the last frame count when it begins: with 14 counted and 1 present, 15 is
// more than 14.5.
bool TapMoment::over() const { return counted_ + present() > frames_ - 0.5; }

bool Touches::reaches(Vec2 world, const Node& target) {
  Scene* scene = laidOut();
  bool reached = false;
  if (scene)
    frontToBack(*scene, &world, [&](Node& node, bool early) {
      const TouchRule& rule = node.touch();
      // Set anew for each node asked, so it ends up false when a swallowing node in front stops
      // the walk.
      reached = isBelow(&node, target) && node.hit(node.nodeFromWorld(world));
      return reached || (rule.on && rule.swallow && !rule.early && !early && on(node, world));
    });
  return reached;
}

/// What can be seen of the scene within a thumb's reach.
std::vector<Touches::Lying> Touches::lyingAround(Node& scene, Vec2 world) {
  const Size screen = Director::get().visibleSize();
  const Rect reach{world.x - kThumb, world.y - kThumb, 2 * kThumb, 2 * kThumb};
  std::vector<Lying> around;
  // Walks without a place, since things beside the finger matter too; `seenBox` does the clipping
  // instead.
  frontToBack(scene, nullptr, [&](Node& node, bool early) {
    if (early) return false;  // it comes again
    const TouchRule& rule = node.touch();
    const Rect seen = rule.anywhere ? Rect{0, 0, screen.w, screen.h} : seenBox(node), near = seen.cut(reach);
    if (near.w <= 0 || near.h <= 0) return false;
    // If the finger is in the box but not on the shape, the node mustn't count as covering what
    // lies behind it.
    const bool missed = seen.contains(world) && !on(node, world);  // a shape finer than its box
    around.push_back({&node, seen, rule.on && rule.swallow && !missed, rule.rapid});
    return false;
  });
  return around;
}

/// Whether a hand that touches there means this node, or without one the map below all: each quick tap just before it found that there.
bool Touches::meant(const Node* node, Vec2 world) const {
  const auto rests = [&](auto& resting) { return resting.first == node && !resting.second.over(); };
  const auto stands = [&](const Lying& lying) { return (seenBox(*node).middle() - lying.seen.middle()).length() < kStill; };
  // Goes through what lay around an earlier tap, front to back, looking only at boxes that contain
  // the new place. The node must turn up before anything that covered it, and its middle must have
  // moved less than 20 unless it is rapid or takes touches anywhere. A button of a dialog that the
  // first tap opened isn't in the list, so it is refused. Without a node the answer is yes if
  // nothing covered the place.
  const auto found = [&](const Tap& tap) {
    for (auto& lying : tap.around) {
      if (!lying.seen.contains(world)) continue;
      if (node && lying.node == node) return node->touch().rapid || node->touch().anywhere || stands(lying);
      if (node && lying.rapid && node->touch().rapid) return true;  // the same, made anew
      if (lying.covers) return false;
    }
    return !node;
  };
  if (node && std::any_of(resting_.begin(), resting_.end(), rests)) return false;
  // Every recent tap within 100 has to agree; with no such tap the press is meant.
  return std::all_of(taps_.begin(), taps_.end(), [&](const Tap& tap) { return tap.moment.over() || (world - tap.at).length() > kThumb || found(tap); });
}

void Touches::renew(const Node& top) {
  const auto forget = [&](std::vector<Lying>& around) {
    // Only the node is forgotten. Its box and `covers` stay, so the entry still blocks what lay
    // behind it.
    for (auto& lying : around)
      if (isBelow(lying.node.get(), top)) lying.node = nullptr;
  };
  for (auto& tap : taps_) forget(tap.around);
  // A finger still down becomes a tap later, so its list needs the same treatment.
  for (auto& [id, held] : held_) forget(held.around);
}

void Touches::frame() {
  for (auto& tap : taps_) tap.moment.frame();
  for (auto& [node, moment] : resting_) moment.frame();
  std::erase_if(taps_, [](auto& tap) { return tap.moment.over(); });
  std::erase_if(resting_, [](auto& resting) { return resting.second.over(); });
}

std::vector<Ref<Node>> Touches::fingerTargets() const {
  std::vector<Ref<Node>> targets;
  if (Scene* scene = Director::get().running())
    frontToBack(*scene, nullptr, [&](Node& node, bool early) {
      // An early node comes twice in the walk but must be listed once.
      if (node.fingersHandler_ && !early) targets.push_back(&node);
      return false;
    });
  return targets;
}

void Touches::tellFingers(TouchPhase phase) {
  std::vector<Touch> down;
  for (auto& [id, held] : held_)
    if (held.free) down.push_back(held.touch);
  for (auto& node : fingerTargets())
    if (node) guarded("fingers", [&, handler = node->fingersHandler_] { handler(phase, down); });
}

void Touches::began(int finger, Vec2 world) {
  Scene* scene = laidOut();
  if (!scene || held_.count(finger)) return;
  Touch touch{finger, world, world, world};
  if (auto* field = Keyboard::field()) {
    guarded("typing", [&] { field->touched(world); });
    touch.endedTyping = !Keyboard::field();
  }
  // Negative numbers are fingers made by the program; they leave no tap behind and aren't checked
  // with `meant`.
  const bool hand = finger >= 0;
  // Entered before any node is asked, so that a handler can already `steal` or `cancel` this
  // touch.
  held_[finger].touch = touch;
  if (hand) held_[finger].around = lyingAround(*scene, world);
  std::vector<std::pair<Ref<Node>, bool>> targets;
  // Targets are gathered first and asked afterwards, since a handler may change the tree during
  // the walk.
  frontToBack(*scene, &world, [&](Node& node, bool early) {
    if (node.touch().on && on(node, world)) targets.push_back({&node, early});
    return false;
  });
  bool refused = false;
  for (auto& [node, early] : targets) {
    if (!node || !node->touch().on || !node->shown()) continue;
    // A node that claimed the touch in its early turn isn't told "began" a second time, but in its
    // later turn it can end the search.
    const bool again = holds(finger, *node);
    const bool other = hand && !again && !early && !meant(node.get(), world);  // a list may still be dragged
    // A swallowing node that wasn't meant stops everything: neither the nodes behind it nor the
    // all-finger listeners get the touch.
    refused = other && node->touch().swallow;
    if (refused) break;
    const bool claims = again || (!other && tell(*node, TouchPhase::Began, touch));
    // The handler may have ended or stolen this touch, so the entry is looked up again before it
    // is used.
    auto held = held_.find(finger);
    if (held == held_.end() || !held->second.free) return;
    // A node that declined is dropped from what lay there, so if it starts taking touches right
    // after this tap, a quick second one isn't meant for it.
    if (!claims) std::erase_if(held->second.around, [&, &node = node](auto& lying) { return lying.node == node; });
    if (!claims) continue;
    if (node && !again) held->second.claimed.push_back(node);
    if (node->touch().swallow && !early) {
      held->second.free = false;
      return;
    }
  }
  if (!refused && (!hand || meant(nullptr, world))) return tellFingers(TouchPhase::Began);
  // The finger stays known but reaches no listener, and with an empty list its end doesn't count
  // as a tap.
  held_[finger].free = false;
  held_[finger].around.clear();
}

void Touches::moved(int finger, Vec2 world) {
  auto held = held_.find(finger);
  if (held == held_.end()) return;
  auto& touch = held->second.touch;
  touch.previous = touch.now;
  touch.now = world;
  const bool free = held->second.free;
  const auto claimed = held->second.claimed;
  const Touch now = touch;
  // A handler may steal or cancel the touch halfway through; `holds` keeps the nodes that lost it
  // from hearing this move.
  for (auto& node : claimed)
    if (node && holds(finger, *node)) tell(*node, TouchPhase::Moved, now);
  if (free) tellFingers(TouchPhase::Moved);
}

void Touches::ended(int finger, Vec2 world) {
  auto held = held_.find(finger);
  if (held == held_.end()) return;
  const auto last = held->second;
  Touch touch = last.touch;
  touch.previous = std::exchange(touch.now, world);
  // The tap is noted at its start, with what lay there then. A finger that ends 30 away still
  // tapped; one that ends 50 away didn't.
  if (!last.around.empty() && (world - touch.start).length() < kSlip) taps_.push_back({touch.start, last.around});
  // Told before the erase, so the lifted finger is still among those that the listeners see.
  if (last.free) tellFingers(TouchPhase::Ended);
  // Erased before the claimers are told, so a `cancel` from their handlers finds nothing and no
  // node gets a second end.
  held_.erase(finger);
  for (auto& node : last.claimed)
    if (node) tell(*node, on(*node, world) ? TouchPhase::Ended : TouchPhase::Canceled, touch);
}

void Touches::canceled(int finger) {
  auto held = held_.find(finger);
  if (held == held_.end()) return;
  const auto last = held->second;
  if (last.free) tellFingers(TouchPhase::Canceled);
  held_.erase(finger);
  for (auto& node : last.claimed)
    if (node) tell(*node, TouchPhase::Canceled, last.touch);
}

void Touches::wheel(Vec2 world, float notches) {
  Scene* scene = laidOut();
  if (!scene || !held_.empty()) return;
  const bool taken = frontToBack(*scene, &world, [&](Node& node, bool early) {
    const auto& rule = node.touch();
    if (!rule.on || !on(node, world)) return false;
    bool scrolled = false;
    guarded("the wheel", [&] { scrolled = node.onWheel(notches); });
    // A node that only watches early, like a list, doesn't block the wheel for what lies behind
    // it.
    return scrolled || (rule.swallow && !rule.early && !early);
  });
  if (taken) return;
  constexpr float kFingers = 100, kNotch = 1.08f;  // how far they lie from the middle, and how much a notch zooms
  const auto pinch = [&](TouchPhase phase, float apart) {
    std::vector<Touch> down;
    // Two made-up fingers, -2 and -3, lie 100 to either side of the pointer. One notch moves them
    // to 108, two to about 116.6, and one notch back to about 92.6.
    for (const float side : {-apart, apart}) {
      const Vec2 at = world + Vec2{side, 0};
      down.push_back({side < 0 ? -2 : -3, at, at, at});
    }
    for (auto& node : fingerTargets())
      if (node) guarded("fingers", [&, handler = node->fingersHandler_] { handler(phase, down); });
  };
  pinch(TouchPhase::Began, kFingers);
  pinch(TouchPhase::Moved, kFingers);
  pinch(TouchPhase::Moved, kFingers * std::pow(kNotch, notches));
  pinch(TouchPhase::Canceled, kFingers);
}

bool Touches::holds(int finger, const Node& node) const {
  auto held = held_.find(finger);
  return held != held_.end() && std::any_of(held->second.claimed.begin(), held->second.claimed.end(), [&](auto& other) { return other == &node; });
}

void Touches::cancel(Node& top) {
  std::vector<std::pair<Ref<Node>, Touch>> lost;
  for (auto& [id, held] : held_)
    std::erase_if(held.claimed, [&, &touch = held.touch](auto& node) {
      if (!isBelow(node.get(), top)) return false;
      lost.push_back({node, touch});
      return true;
    });
  for (auto& [node, touch] : lost)
    if (node) tell(*node, TouchPhase::Canceled, touch);
}

void Touches::steal(int finger, Node& by) {
  auto held = held_.find(finger);
  if (held == held_.end()) return;
  // The new owner is in place before the others hear "canceled", and it isn't told anything
  // itself.
  const auto claimed = std::exchange(held->second.claimed, {Ref<Node>(&by)});
  held->second.free = false;
  // With an empty list the end of this drag isn't taken for a tap.
  held->second.around.clear();
  const Touch touch = held->second.touch;
  for (auto& node : claimed)
    if (node && !(node == &by)) tell(*node, TouchPhase::Canceled, touch);
}

const Node* Touches::tap(Node& node) {
  laidOut();
  const Rect seen = seenBox(node);
  if (seen.w <= 0 || seen.h <= 0 || !node.shown()) return nullptr;
  constexpr int kFinger = -1;  // no real finger has this number
  began(kFinger, seen.middle());
  auto held = held_.find(kFinger);
  // The last claimer is the one that ended the search; those before it only watched. It is read
  // now because `ended` erases the entry.
  const Node* taker = held == held_.end() || held->second.claimed.empty() ? nullptr : held->second.claimed.back().get();
  ended(kFinger, seen.middle());
  return taker;
}
