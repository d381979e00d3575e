#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/Account_change_Layer.h"

namespace qel::ui {
class CSelectServerLayer;

/// The accounts used on this device, the last one first.
class ChangeAccountLayer : public Screen<PopWnd, config::ui::Login::Account_change_Layer> {
 public:
  explicit ChangeAccountLayer(CSelectServerLayer& select);
  void OnBtnClick(Button& sender) override;

 private:
  CSelectServerLayer& select_;
};
}  // namespace qel::ui
