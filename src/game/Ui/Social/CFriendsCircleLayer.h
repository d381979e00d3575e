#pragma once
#include <array>

#include "game/Ui/Social/CAffair.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// The news: of the country, of friends, of the guild and of the world, a feed each.
class CFriendsCircleLayer : public Screen<HideMainUIPopWnd, config::ui::FriendsCircle::friends_circle_Layer> {
 public:
  CFriendsCircleLayer();
  void OnBtnClick(Button& sender) override;

 private:
  void checkRedPoint();
  void changeTag(size_t tag);
  std::array<std::unique_ptr<CAffair>, 4> panels_;
  const std::array<Ref<Button>, 4> tabs_{
      ui.bkgPanel.tagPanel.country_btn, ui.bkgPanel.tagPanel.friend_btn, ui.bkgPanel.tagPanel.union_btn, ui.bkgPanel.tagPanel.world_btn};
  size_t tag_ = 0;
};
}  // namespace qel::ui
