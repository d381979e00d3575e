#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/sign_infoPanel.h"

namespace qel::ui {
/// The sign-ins of this month: each day brings one, and the next reward. Other rewards tell what they are.
class CSignIn : public Screen<Layer, config::layers::sign_infoPanel> {
 public:
  CSignIn();
  void enter() override;

 private:
  void show();
  void claim(const Ref<Button>& cell);
};
}  // namespace qel::ui
