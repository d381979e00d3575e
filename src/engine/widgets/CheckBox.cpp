#include "engine/widgets/CheckBox.h"

CheckBox::CheckBox(std::string look) : Button(std::move(look)) { setSize({36, 36}); }

void CheckBox::setOn(bool on) {
  on_ = on;
  setHighlighted(on);
}

void CheckBox::press(TouchPhase phase) {
  if (phase == TouchPhase::Ended) {
    setOn(!on_);
    if (const auto ticked = ticked_) return ticked(on_);
  }
  Button::press(phase);
}

void CheckBox::copyLooks(const Node& from) {
  Button::copyLooks(from);
  on_ = static_cast<const CheckBox&>(from).on_;
}
