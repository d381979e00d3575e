#pragma once
#include <memory>

#include "engine/Frames.h"
#include "engine/Node.h"

struct Vertex;

/// A dim layer over everything, with a hole in the shape of a picture or of a rounded box. Touches pass only through the hole.
class Shade : public Node {
 public:
  explicit Shade(Color color = {0, 0, 0, 160}) : shade_(color) { setTouchEnabled(true); }
  /// Opens a hole around that place of this node's space, as large as the picture unless a size is given. A missing picture is logged and leaves a plain box.
  void setHole(std::string_view picture, Vec2 middle, Size size = {});
  /// A hole with round corners over that box.
  void setHole(const Rect& box) { picture_ = nullptr, hole_ = box; }
  /// Moves and stretches the hole, whatever its shape.
  void placeHole(const Rect& box) { hole_ = box; }
  void closeHole() { hole_ = {}; }
  const Rect& hole() const { return hole_; }
  bool hit(Vec2 p) const override { return Node::hit(p) && (hole_.w <= 0 || !hole_.contains(p)); }
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Shade>(); }
  void copyLooks(const Node& from) override;

 private:
  void roundOff(std::vector<Vertex>& corners) const;
  Color shade_;
  std::shared_ptr<const Frame> picture_;
  Rect hole_;
};
