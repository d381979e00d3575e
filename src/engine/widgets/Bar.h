#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <string>

#include "engine/Frames.h"
#include "engine/Node.h"

/// The filled part of a progress bar, in a look or as part of a picture.
class Bar : public Node {
 public:
  /// The edge from which it fills.
  enum class From : uint8_t { Left, Right, Bottom, Top };
  explicit Bar(const std::string& look = "bar") { setLook(look); }
  /// 0 to 100; what lies beyond is cut.
  void setPercent(float percent) { percent_ = std::clamp(percent, 0.f, 100.f); }
  float percent() const { return percent_; }
  /// Goes there in that time, then calls `ended`; it does so, too, when another run takes over.
  void runTo(float percent, float seconds, std::function<void()> ended = {});
  void setFrom(From from) { from_ = from; }
  void setLook(const std::string& look);
  /// Shows a part of a picture in place of the look; a missing one is logged and changes nothing.
  void setPicture(std::string_view name);
  void draw(Canvas& canvas) override;
  void tick(float seconds) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Bar>(); }
  void copyLooks(const Node& from) override;

 private:
  const BoxLook* look_ = nullptr;
  std::shared_ptr<const Frame> picture_;
  float percent_ = 100;
  float to_ = 0, left_ = 0;  // of the run
  std::function<void()> ended_;
  From from_ = From::Left;
};
