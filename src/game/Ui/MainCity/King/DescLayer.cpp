/*
 * Edits the king's signature and stores the text that the server sends back.
 */
#include "game/Ui/MainCity/King/DescLayer.h"

#include "game/Data/CCommonUserData.h"
#include "game/Data/CKingData.h"

namespace qel::ui {
DescLayer::DescLayer() { ui.bkgPanel.infoPanel.TextField_1->setText(KingData->CommonUserData->sign); }

void DescLayer::OnBtnClick(Button& sender) {
  if (!(ui.bkgPanel.save_btn == &sender)) return;
  const std::string text = ui.bkgPanel.infoPanel.TextField_1->text();
  const auto& sign = KingData->CommonUserData->sign;
  // An unchanged text closes the window without a request, but a signature that was never given is
  // sent even if it looks equal.
  if (sign.given() && sign == text) return remove();
  pay(sender, "ChangeSignature", {{"signature", text}}, [this](const CSockMessage& reply) {
    KingData->CommonUserData->sign = reply.body["signature"].text();
    remove();
  });
}
}  // namespace qel::ui
