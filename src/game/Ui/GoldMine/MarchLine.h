#pragma once
#include "engine/Frames.h"
#include "engine/Node.h"

namespace qel::ui {
/// The line of a marching army: a row of arrow heads from one place to another, as long as the way.
class MarchLine : public Node {
 public:
  MarchLine(Vec2 from, Vec2 to, Color color);
  void draw(Canvas& canvas) override;

 private:
  std::shared_ptr<const Frame> head_;
};
}  // namespace qel::ui
