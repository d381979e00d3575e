#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/bag_namecardUse_Layer.h"

namespace qel::ui {
/// Gives the king a new name; the server takes the card for it.
class ChangeUserName : public Screen<PopWndTouchRemove, config::layers::bag_namecardUse_Layer> {
 public:
  ChangeUserName();
  void OnBtnClick(Button& sender) override;
  /// What is wrong with a name, or "".
  static std::string checkName(const std::string& name);
};
}  // namespace qel::ui
