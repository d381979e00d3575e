#pragma once
#include "game/Ui/Social/CAffair.h"

namespace qel::ui {
/// What friends have achieved, to be liked and answered. Above it stands how many new comments wait; one of them opens its post alone.
class CFriendsAffair : public CAffair {
 public:
  CFriendsAffair(Layer& parent, const Panels& panels);
  void clear() override;

 private:
  void add(size_t at, const Value& entry);
  void showReplies(const decltype(Panels::friend_Panel.newsListViewcell)& row, const Value& entry);
  void like(Button& button);
  void comment(Node& inRow, int64_t commentId);
  void updateTopBtn();
  void open(const Value& notice);

  const decltype(Panels::friend_Panel) ui;
  decltype(Panels::friend_Panel.newsListViewcell_btn) topItem_;
  bool onePost_ = false;
};
}  // namespace qel::ui
