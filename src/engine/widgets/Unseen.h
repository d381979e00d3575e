#pragma once
#include "engine/Canvas.h"
#include "engine/Node.h"

/// Leaves out those children of its parent that can't be seen, for maps with hundreds of them. They aren't walked at all.
class Unseen : public Node {
 public:
  /// `margin` is how far children may reach beyond their boxes.
  static void leaveOut(Node& parent, float margin) { parent.add(make<Unseen>(margin), -10000); }
  explicit Unseen(float margin) : margin_(margin) {}

  /// Comes before its siblings, since it lies behind them.
  void draw(Canvas& canvas) override {
    for (auto& child : parent()->children()) {
      const Rect box = child->boundingBox();
      if (child.get() != this) child->setOutOfView(!canvas.sees({box.x - margin_, box.y - margin_, box.w + 2 * margin_, box.h + 2 * margin_}));
    }
  }

 private:
  float margin_;
};
