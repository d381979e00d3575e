#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

enum class TouchPhase { Began, Moved, Ended, Canceled };

/// One finger, in world coordinates.
struct Touch {
  int id = 0;
  Vec2 start, previous, now;
  bool endedTyping = false;  // it took the keyboard from a field
};

/// How a node takes part in touches.
struct TouchRule {
  bool on = false;
  bool swallow = true;    // whoever claims the touch ends the search; false makes a pure observer
  bool anywhere = false;  // asked wherever the finger lies, not only inside the node
  bool early = false;     // asked before its children and goes on watching, as a list does that may start to scroll
  bool rapid = false;     // tapped again and again on purpose: takes each of quick taps, though it was made anew or moved after the one before
};

/// The moment after a tap in which another means the same. It counts frames, since what a tap does is seen with them. On a slow phone
/// one counts as those that it took the time of, but not as more than a quarter of all: so a pause of the program ends no moment.
class TapMoment {
 public:
  explicit TapMoment(int frames) : frames_(frames) {}
  /// Another frame begins.
  void frame();
  bool over() const;

 private:
  double present() const;
  int frames_;
  double counted_ = 0, began_ = 0;  // began: the present frame; 0 before the first
};

/// Brings fingers to nodes: single-finger targets are asked first, front to back, then the all-finger listeners get
/// what nobody swallowed. Whoever claimed a touch gets every move and one end, "ended" or "canceled".
///
/// A hand that taps twice means the same thing twice: in the moment after a tap, another beside it reaches only what could be
/// touched there when the first began, and stands there still. What opened or came to light since gets nothing.
class Touches {
 public:
  static constexpr int kDoubleTap = 15;  // frames

  void began(int finger, Vec2 world);
  void moved(int finger, Vec2 world);
  void ended(int finger, Vec2 world);
  void canceled(int finger);
  /// The mouse wheel: scrolls what lies there, or zooms a map as two fingers would, unless something in front takes touches.
  void wheel(Vec2 world, float notches);

  /// Ends the touches of a node that is going away or hidden, with "canceled".
  void cancel(Node& node);
  /// Takes the touch from whoever claimed it and gives it to this node alone, as a list does when it starts to scroll.
  void steal(int finger, Node& by);
  /// Presses and lets go in the node's visible middle as a finger would. Gives the node that took the touch, to compare
  /// with: it may be gone by now; or nothing.
  /// It is no hand: each of its taps counts.
  const Node* tap(Node& node);

  /// Whether a finger there would touch this node, or what is in it, if these take touches: nothing in front does.
  static bool reaches(Vec2 world, const Node& target);
  /// What lies in this node stands for something else now, as rows do that moved up: a second quick tap isn't meant for it.
  void renew(const Node& top);
  /// No hand can press this node for a moment.
  void rest(Node& node, int frames = kDoubleTap) { resting_.push_back({&node, TapMoment(frames)}); }
  /// Counts the frames; the director calls it in each.
  void frame();

 private:
  /// What lay there when a tap began.
  struct Lying {
    Ref<Node> node;
    Rect seen;
    bool covers, rapid;  // covers: nothing behind it could be touched
  };
  struct Tap {
    Vec2 at;
    std::vector<Lying> around;  // front to back
    TapMoment moment{kDoubleTap};  // since it ended
  };
  struct Held {
    Touch touch;
    std::vector<Ref<Node>> claimed;
    bool free = true;           // nobody swallowed it, so the all-finger listeners get it
    std::vector<Lying> around;  // empty when it is no tap of a hand
  };
  std::map<int, Held> held_;
  std::vector<Tap> taps_;
  std::vector<std::pair<Ref<Node>, TapMoment>> resting_;
  static std::vector<Lying> lyingAround(Node& scene, Vec2 world);
  bool meant(const Node* node, Vec2 world) const;
  std::vector<Ref<Node>> fingerTargets() const;
  void tellFingers(TouchPhase phase);
  bool holds(int finger, const Node& node) const;
};
