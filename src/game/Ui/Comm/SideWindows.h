#pragma once
#include <array>
#include <functional>

#include "game/Data/CHeroSets.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
class SideWindows;

/// One of the side windows. Its layout has the window itself on top, as `infoPanel`.
class SideWindow : public Layer {
 public:
  /// Shows the slot as it is now; false if there is nothing to show.
  virtual bool DoData() = 0;

 protected:
  SideWindows& windows() const { return *windows_; }

 private:
  friend class SideWindows;
  SideWindows* windows_ = nullptr;
};

/// What a slot of a hero opens, on an overlay of his screen: what he wears there, a list to choose from, and a window that
/// raises the level of what he wears. `SideWindows cloth{hub, overlay, of<ClothInfo>(), of<CClothChange>(), of<CClothUp>()}`
class SideWindows {
 public:
  enum State { Closed, Info, List, Replace, LevelUp };  // the last two stand beside the info
  using Maker = std::function<std::unique_ptr<SideWindow>()>;
  template <class T> static Maker of() {
    return [] { return ::make<T>(); };
  }
  SideWindows(Layer& owner, const Ref<Node>& overlay, Maker info, Maker list, Maker levelUp);

  /// Opens the info of what the hero wears in that slot, or the list of what he could.
  void open(int64_t heroId, int pos, bool worn);
  /// Puts each window where it belongs in that state; the header bar goes while any is open.
  void go(State state);
  /// Something from the list was put on: back to the info of what it replaces, or all the way.
  void chosen() {
    if (state_ == Replace || state_ == List) go(state_ == Replace ? Info : Closed);
  }
  /// Shows anew what is open. What has lost its content closes, such as the info of a piece that was taken off.
  void refresh();

  State state() const { return state_; }
  bool replaces() const { return state_ == Replace; }
  int64_t heroId() const { return heroId_; }
  int pos() const { return pos_; }
  data::CHeroSets::Hero hero() const;
  template <class T> Ref<T> info() const { return windows_[0].node.as<T>(); }

 private:
  struct Window {
    Maker make;
    Ref<SideWindow> node;
  };
  void place(Window& window, bool shown, float x);

  Layer& owner_;
  Ref<Node> overlay_;
  std::array<Window, 3> windows_;  // info, list, level-up
  State state_ = Closed;
  int64_t heroId_ = 0;
  int pos_ = 0;
};
}  // namespace qel::ui
