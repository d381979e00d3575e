#pragma once
#include <memory>

#include "engine/Frames.h"
#include "engine/Node.h"

/// A picture shown from its top clockwise as far as the percentage goes; turn the node to begin elsewhere.
class RadialBar : public Node {
 public:
  explicit RadialBar(std::string_view picture = {});
  /// 0 to 100; what lies beyond is cut.
  void setPercent(float percent) { percent_ = std::clamp(percent, 0.f, 100.f); }
  float percent() const { return percent_; }
  /// Takes the picture's size unless it has one; a missing picture is logged and changes nothing.
  void setPicture(std::string_view name);
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<RadialBar>(); }
  void copyLooks(const Node& from) override;

 private:
  std::shared_ptr<const Frame> picture_;
  float percent_ = 100;
};
