/*
 * Turns a press into a tick by flipping the highlight when the finger is lifted.
 */
#include "engine/widgets/CheckBox.h"

CheckBox::CheckBox(std::string look) : Button(std::move(look)) { setSize({36, 36}); }

void CheckBox::press(TouchPhase phase) {
  if (phase == TouchPhase::Ended) {
    setOn(!on());
    // With a tick handler set, the button's own handler doesn't hear of the lift.
    if (const auto ticked = ticked_) return ticked(on());
  }
  Button::press(phase);
}
