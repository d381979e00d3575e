#pragma once
#include "engine/widgets/Image.h"

/// A picture that covers its place and keeps its own shape: what is too wide or too high is cut off on both sides.
class Cover : public Image {
 public:
  using Image::Image;
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Cover>(); }

 private:
  std::shared_ptr<const Frame> shown_;
};
