#pragma once
#include "game/Ui/UiBase/Layer.h"

/// The eight kinds of screens.
namespace qel {
/// A full-screen screen with the player header bar.
struct LayerWithTopPanel : Layer {
  LayerWithTopPanel() : Layer({.topBar = true}) {}
};

/// The same without the bar's menu.
struct LayerWithTopPanelNoMenu : Layer {
  LayerWithTopPanelNoMenu() : Layer({.topBar = true, .barMenu = false}) {}
};

/// A window in the middle of the screen that springs open; a touch on its mask closes it unless `setTouchRemove(false)`.
struct PopWnd : Layer {
  PopWnd() : Layer({.pops = true, .maskCloses = true}) {}
};

/// A window that a touch on its mask always closes.
struct PopWndTouchRemove : PopWnd {
  void setTouchRemove(bool) = delete;
};

/// A window whose header bar slides in once it is open.
struct PopWndWithTopPanel : Layer {
  PopWndWithTopPanel() : Layer({.pops = true, .topBar = true, .maskCloses = true}) {}
};

/// A full-screen screen that sends the main city's head-up display away first.
struct HideMainUILayer : Layer {
  HideMainUILayer() : Layer({.hidesHud = true}) {}
};

/// A window with header bar that sends the main city's head-up display away, then opens.
struct HideMainUIPopWnd : Layer {
  HideMainUIPopWnd() : Layer({.pops = true, .topBar = true, .hidesHud = true, .maskCloses = true}) {}
};

/// A screen of one of the kinds with the nodes of a layout: `class CBag : public Screen<PopWnd, config::layers::bag>`.
/// Its constructor has everything in place: set texts through `ui`, connect, send.
template <class Base, class Layout> class Screen : public Base {
 public:
  // For `prepare`
  using Base::setNoPopAction;
  using Base::setTouchRemove;

 protected:
  Layout ui;

  /// `prepare` runs before the window opens, for what must be said by then.
  explicit Screen(void (*prepare)(Screen&) = nullptr) {
    ui.bind(this->load(Layout::kLayout));
    if (prepare) prepare(*this);
    this->start();
  }
};

/// What a screen's `create` gives: the screen, nothing, or "shut" when its feature is still closed and a toast said so.
template <class T> class Created {
 public:
  Created(std::nullptr_t = nullptr) {}
  Created(std::unique_ptr<T> screen) : screen_(std::move(screen)) {}
  template <class U> Created(Created<U> other) : shut(other.shut), screen_(other.take()) {}
  static Created shutFeature() {
    Created created;
    created.shut = true;
    return created;
  }
  bool shut = false;
  explicit operator bool() const { return screen_ != nullptr; }
  T* operator->() const { return screen_.get(); }
  std::unique_ptr<T> take() { return std::move(screen_); }

 private:
  std::unique_ptr<T> screen_;
};

/// The open screen of that class on a parent, or nothing: openers ask before they open a second one.
template <class T> Ref<T> opened(const Node& parent) {
  for (auto& node : parent.children())
    if (auto screen = dynamic_cast<T*>(node.get())) return screen;
  return nullptr;
}
}  // namespace qel
