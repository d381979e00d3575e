#pragma once
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/ui/FriendsCircle/friends_circle_Layer.h"

namespace qel::ui {
/// One of the feeds of the friends circle: a panel with a list that the server serves in pages.
class CAffair {
 public:
  virtual ~CAffair() = default;
  virtual void enter() {
    root_->setVisible(true);
    pages_.open();
  }
  void exit() { root_->setVisible(false); }
  virtual void clear() { pages_.clear(); }
  /// A button of the window that isn't a tab.
  virtual void onClick(Button& /*sender*/) {}

 protected:
  using Panels = decltype(config::ui::FriendsCircle::friends_circle_Layer::bkgPanel);
  CAffair(Layer& parent, const Ref<Node>& root, const Ref<ListView>& list, const Ref<Node>& noneTip, PagedList::How how)
      : parent_(parent), root_(root), list_(list), noneTip_(noneTip), pages_(parent, list, withTip(std::move(how))) {}
  /// Says so where nothing is left.
  void tellNone() { noneTip_->setVisible(pages_.count() == 0); }

  Layer& parent_;
  const Ref<Node> root_;
  const Ref<ListView> list_;
  const Ref<Node> noneTip_;
  PagedList pages_;
  Life life_;

 private:
  PagedList::How withTip(PagedList::How how) {
    how.onReply = [this, told = std::move(how.onReply)](const Value& reply) {
      noneTip_->setVisible(pages_.count() == 0 && reply["eventList"].size() == 0);
      if (told) told(reply);
    };
    return how;
  }
};
}  // namespace qel::ui
