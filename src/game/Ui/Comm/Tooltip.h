#pragma once
#include "engine/Director.h"
#include "game/Tools/Levels.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// A panel beside the finger, there while the finger rests on a widget. Nothing else can be touched meanwhile.
class Tooltip : public Layer {
 public:
  /// Has a widget show a tooltip while it is pressed; `show` opens it at a point of the screen, or gives nothing.
  /// The screen around a button no longer hears its presses; a handler set afterwards does.
  static void attach(Node& widget, std::function<Ref<Tooltip>(Vec2 at)> show);
  /// Shrinks and goes.
  void turnOff();
  void dismiss() { remove(); }

 protected:
  Tooltip() { setTouch({.on = true, .anywhere = true}); }
  /// Puts a new tooltip on that parent, or over all that is on the running scene.
  template <class T> static Ref<T> open(std::unique_ptr<T> tooltip, Node* parent, Vec2 at) {
    const Ref<T> opened = (parent ? parent : Director::get().running())->add(std::move(tooltip), Level::Tip);
    opened->grow(at);
    return opened;
  }
  /// The panel to show; set by the constructor.
  Ref<Node> panel_;

 private:
  /// Lets the panel grow from the finger to where there is room.
  void grow(Vec2 at);
};
}  // namespace qel::ui
