/*
 * Opens a panel on press and shrinks it away on release, with one slot per widget that remembers
 * the open one.
 */
#include "game/Ui/Comm/Tooltip.h"

namespace qel::ui {
void Tooltip::attach(Node& widget, std::function<Ref<Tooltip>(Vec2)> show) {
  if (auto* button = dynamic_cast<Button*>(&widget)) {
    button->setZoom(0);
    button->setHandler([](Button&, TouchPhase) {});
  }
  // The lambda can't change its own captures, so the slot sits behind a shared pointer, which
  // copies of the handler share as well.
  widget.setTouchHandler([show = std::move(show), open = std::make_shared<Ref<Tooltip>>()](TouchPhase phase, const Touch& touch) {
    auto& tooltip = *open;
    if (phase == TouchPhase::Began) {
      if (tooltip) tooltip->dismiss();
      tooltip = show(touch.start);
    } else if (phase != TouchPhase::Moved && tooltip) {
      std::exchange(tooltip, nullptr)->turnOff();
    }
    return true;
  });
}

void Tooltip::grow(Vec2 at) {
  setTouchHandler([this](TouchPhase phase, const Touch&) {  // its widget may have been filled anew under the finger, and forgot it
    if (phase == TouchPhase::Began) turnOff();
    return true;
  });
  arrange(*parent());  // the height depends on the texts
  const Size size = panel_->size();
  // A panel 300 wide opens to the left of a finger at x 500, but to the right at 200. It stands
  // above the finger if it fits below the screen's top, else it hangs down.
  panel_->setAnchor({at.x - size.w > 0 ? 1.f : 0.f, at.y + size.h < Director::get().visibleSize().h ? 0.f : 1.f});
  panel_->setPosition(panel_->parent()->nodeFromWorld(at));
  panel_->setScale(0);
  panel_->run(act::scaleTo(0.15f, 1));
}

void Tooltip::turnOff() {
  // Ends a growth still running, which would work against the shrinking.
  panel_->stopActions();
  panel_->run(act::sequence({act::scaleTo(0.15f, 0), act::call([this] { dismiss(); })}));
}
}  // namespace qel::ui
