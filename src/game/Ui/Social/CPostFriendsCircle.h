#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/send_friendCircle_Layer.h"

namespace qel::ui {
/// Offers to tell friends what the player has achieved.
class CPostFriendsCircle : public Screen<PopWndTouchRemove, config::ui::common::send_friendCircle_Layer> {
 public:
  /// Takes the server's message about it.
  explicit CPostFriendsCircle(const Value& event);
  void OnBtnClick(Button& sender) override;

 private:
  const Value id_;
};
}  // namespace qel::ui
