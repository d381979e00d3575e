#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/set.h"

namespace qel::ui {
/// The settings: music, sounds, push messages, and the way out of the account.
class CSetLayer : public Screen<PopWnd, config::layers::set> {
 public:
  CSetLayer();
  void OnBtnClick(Button& sender) override;

 private:
  static void OnMessage();
  static void LoginOut();
};
}  // namespace qel::ui
