#pragma once
#include "engine/Node.h"
#include "engine/Shapes.h"

/// Filled polygons, later ones over earlier ones, such as the arrows along a march.
class Polygons : public Node {
 public:
  void add(const std::vector<Vec2>& corners, Color fill, float edgeWidth = 0, Color edge = {});
  void clear() { mesh_.clear(); }
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Polygons>(); }
  void copyLooks(const Node& from) override;

 private:
  shapes::Mesh mesh_;
};
