#pragma once
#include <cmath>

#include "engine/widgets/Button.h"

namespace qel::ui {
/// A building to tap. It answers on its drawn shape only and lets the touch pass to the map, so a long drag is no tap.
class SpotButton : public Button {
 public:
  const std::string picture;

  SpotButton(std::string shown, std::function<void()> onTap) : picture(std::move(shown)), onTap_(std::move(onTap)) {
    setPictures(picture);
    setExact(true);
    setTouch({.on = true, .swallow = false});
  }

  bool onTouch(TouchPhase phase, const Touch& touch) override {
    constexpr float kDrag = 100;
    if (phase == TouchPhase::Began) dragged_ = false;
    if (std::hypot(touch.now.x - touch.start.x, touch.now.y - touch.start.y) > kDrag) dragged_ = true;
    const bool held = phase == TouchPhase::Began || phase == TouchPhase::Moved;
    setColor(held ? Color{185, 185, 185} : Color{255, 255, 255});
    if (phase == TouchPhase::Ended && !dragged_ && enabled()) onTap_();
    return true;
  }

 private:
  std::function<void()> onTap_;
  bool dragged_ = false;
};
}  // namespace qel::ui
