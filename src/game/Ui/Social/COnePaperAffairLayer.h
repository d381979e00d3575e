/*
 * Ties a window to the pager that it owns; the pager calls back into add() for the entries, so
 * both live equally long.
 */
#pragma once
#include "game/Ui/UiBase/PagedList.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/FriendsCircle/WorldNews_Layer.h"

namespace qel::ui {
/// The paper of one day.
class COnePaperAffairLayer : public Screen<PopWnd, config::ui::FriendsCircle::WorldNews_Layer> {
 public:
  explicit COnePaperAffairLayer(const Value& dayTag);
  void OnBtnClick(Button& sender) override;

 private:
  void add(size_t at, const Value& entry);
  PagedList pages_;
};
}  // namespace qel::ui
