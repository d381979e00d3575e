#pragma once
#include "game/Net/MessageManager.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/input_keyboardLayer.h"

namespace qel::ui {
/// A short form of the king's words: sends them without waiting for an answer. Nothing in the game opens it.
class input_keyboardLayer : public Screen<PopWndTouchRemove, config::layers::input_keyboardLayer> {
 public:
  explicit input_keyboardLayer(const std::string& signature) { ui.infoPanel.bkg.TextField_1->setText(signature); }
  void OnBtnClick(Button& sender) override {
    if (ui.infoPanel.btn_ok == &sender) messageManager->sendProtocol("ChangeSignature", {{"signature", ui.infoPanel.bkg.TextField_1->text()}});
    remove();
  }
};
}  // namespace qel::ui
