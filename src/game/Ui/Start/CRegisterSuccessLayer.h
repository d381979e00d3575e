#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/RegisterSuccess_Layer.h"

namespace qel::ui {
class CLoginLayer;

/// Shows a generated account {`accName`, `passwd`} and signs in with it.
class CRegisterSuccessLayer : public Screen<PopWnd, config::ui::Login::RegisterSuccess_Layer> {
 public:
  CRegisterSuccessLayer(CLoginLayer& login, const Value& account);
  void OnBtnClick(Button& sender) override;

 private:
  CLoginLayer& login_;
  const Value account_;
};
}  // namespace qel::ui
