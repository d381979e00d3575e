#pragma once
#include <vector>

#include "engine/Node.h"

namespace qel::ui {
/// Items on a ring that a finger turns; the one in front is the lowest and the largest. It is two thirds as wide as its parent.
class RotateLayer : public Node {
 public:
  explicit RotateLayer(const Node& parent);
  /// Adds an item and spreads all of them anew, the first in front.
  void addMenuItem(std::unique_ptr<Node> item);
  /// The item in front, counted from 0.
  size_t front() const;
  bool onTouch(TouchPhase phase, const Touch& touch) override;

 private:
  /// Puts the items where the ring has turned to, at once or in so many seconds.
  void place(float seconds);
  float unit() const;
  void settle(float drag);

  std::vector<Ref<Node>> items_;
  float angle_ = 0;
};
}  // namespace qel::ui
