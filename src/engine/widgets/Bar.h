#pragma once
#include <memory>
#include <string>

#include "engine/Frames.h"
#include "engine/Node.h"

/// The filled part of a progress bar.
class Bar : public Node {
 public:
  /// The edge from which it fills.
  enum class From : uint8_t { Left, Right, Bottom, Top };
  explicit Bar(std::string look = "bar") : look_(std::move(look)) {}
  /// 0 to 100; what lies beyond is cut.
  void setPercent(float percent) { percent_ = std::clamp(percent, 0.f, 100.f); }
  float percent() const { return percent_; }
  void setFrom(From from) { from_ = from; }
  void setLook(std::string look) { look_ = std::move(look); }
  /// Shows a part of a picture in place of the look; a missing one is logged and changes nothing.
  void setPicture(std::string_view name);
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Bar>(); }
  void copyLooks(const Node& from) override;

 private:
  std::string look_;
  std::shared_ptr<const Frame> picture_;
  float percent_ = 100;
  From from_ = From::Left;
};
