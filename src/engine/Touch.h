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
};

/// How a node takes part in touches.
struct TouchRule {
  bool on = false;
  bool swallow = true;    // whoever claims the touch ends the search; false makes a pure observer
  bool anywhere = false;  // asked wherever the finger lies, not only inside the node
  bool early = false;     // asked before its children and goes on watching, as a list does that may start to scroll
};

/// Brings fingers to nodes: single-finger targets are asked first, front to back, then the all-finger listeners get
/// what nobody swallowed. Whoever claimed a touch gets every move and one end, "ended" or "canceled".
class Touches {
 public:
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
  const Node* tap(Node& node);

 private:
  struct Held {
    Touch touch;
    std::vector<Ref<Node>> claimed;
    bool free = true;  // nobody swallowed it, so the all-finger listeners get it
  };
  std::map<int, Held> held_;
  std::vector<Ref<Node>> fingerTargets() const;
  void tellFingers(TouchPhase phase);
  bool holds(int finger, const Node& node) const;
};
