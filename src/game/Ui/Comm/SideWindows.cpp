/*
 * Runs up to three windows on one overlay as a small state machine. `open` stores the hero and
 * slot and enters a state through `go`, which places the windows and ends in `refresh`. That fills
 * the visible ones with `DoData`, and one with nothing to show sends control back to `go` with a
 * smaller state.
 */
#include "game/Ui/Comm/SideWindows.h"

#include "engine/LayoutBox.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Cross.h"

namespace qel::ui {
SideWindows::SideWindows(Layer& owner, const Ref<Node>& overlay, Maker info, Maker list, Maker levelUp)
    : owner_(owner), overlay_(overlay), windows_{{{std::move(info), {}}, {std::move(list), {}}, {std::move(levelUp), {}}}} {}

data::CHeroSets::Hero SideWindows::hero() const { return KingData->heroSets->getHeroDataByHeroId(heroId_); }

void SideWindows::open(int64_t heroId, int pos, bool worn) {
  // Set before `go`, whose `DoData` calls can read the slot through `windows()`.
  heroId_ = heroId;
  pos_ = pos;
  // The overlay may serve several kinds of windows; a touch beside them closes those that stand alone.
  overlay_->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended && (state_ == Info || state_ == List)) go(Closed);
    return true;
  });
  go(worn ? Info : List);
}

void SideWindows::go(State state) {
  state_ = state;
  overlay_->setVisible(state != Closed);
  if (owner_.topBar()) owner_.topBar()->setVisible(state == Closed);
  constexpr float kSide = 205;
  const bool both = state == Replace || state == LevelUp;
  place(windows_[0], state == Info || both, both ? -kSide : 0);
  place(windows_[1], state == List || state == Replace, both ? kSide : 0);
  place(windows_[2], state == LevelUp, kSide);
  refresh();
}

void SideWindows::place(Window& window, bool shown, float x) {
  constexpr float kSlide = 0.5f;
  if (!shown) {
    if (window.node) window.node->setVisible(false);
    return;
  }
  // A window is made when first shown and then kept. The cross captures `this` and the array
  // element, so this object must stay where it is while the nodes live.
  if (!window.node) {
    window.node = overlay_->add(window.make());
    window.node->windows_ = this;
    addCross(*window.node, [this, &window] { go(&window == &windows_[0] || state_ == List ? Closed : Info); });
    arrange(*overlay_);  // from now on its place is ours
    window.node->setVisible(false);
  }
  const Vec2 to{overlay_->size().w / 2 + x, overlay_->size().h / 2};
  window.node->stopActions();
  // A visible window slides: on an overlay 960 wide the info goes from 480 to 275.
  if (window.node->visible()) {
    window.node->run(act::easeOut(act::moveTo(kSlide, to), 2));
  } else {
    window.node->setPosition(to);
    window.node->setVisible(true);
    window.node->setScale(0.8f);
    window.node->run(act::scaleTo(0.15f, 1));
  }
}

void SideWindows::refresh() {
  // The recursion ends because each fallback shows fewer windows, down to `Closed`, which shows
  // none.
  const State after[] = {Closed, state_ == Replace ? Info : Closed, Info};  // when a window has nothing to show
  for (size_t i = 0; i < windows_.size(); i++) {
    if (!windows_[i].node || !windows_[i].node->visible() || windows_[i].node->DoData()) continue;
    return go(after[i]);
  }
}
}  // namespace qel::ui
