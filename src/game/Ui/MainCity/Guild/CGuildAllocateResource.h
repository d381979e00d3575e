#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_Resource_AdminLayer.h"

namespace qel::ui {
/// What the guild pays to each member by his post; officers change it here.
class CGuildAllocateResource : public Screen<PopWndTouchRemove, config::ui::Guild::Union_Resource_AdminLayer> {
 public:
  /// `post` is the player's own.
  explicit CGuildAllocateResource(int64_t post);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  void edit(bool on);
  void showTotal();
  int64_t typed(int post);
  void save(Button& sender);
  bool editing_ = false;
};
}  // namespace qel::ui
