/*
 * Shows the name and password of a quick registration, so that the player can note them, and signs
 * in with them on a press. Success goes to the login layer, which must outlive this window.
 */
#include "game/Ui/Start/CRegisterSuccessLayer.h"

#include "game/Logic/Login.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Start/CLoginLayer.h"

namespace qel::ui {
CRegisterSuccessLayer::CRegisterSuccessLayer(CLoginLayer& login, const Value& account)
    : Screen([](Screen& window) { window.setTouchRemove(false); }), login_(login), account_(account) {
  ui.bkgPanel.IDPanel.userIDbkg.inputinfo->setText(account["accName"].text());
  ui.bkgPanel.IDPanel.passWordbkg.inputinfo->setText(account["passwd"].text());
}

void CRegisterSuccessLayer::OnBtnClick(Button& sender) {
  if (ui.close_btn == &sender) return remove();
  // Without a name there is nothing to sign in with, so the window closes and the player has to
  // register again.
  if (!account_["accName"].truthy()) {
    CSystemTips::create("账号异常，请重新注册！");
    return remove();
  }
  // Uses the stored account, not the fields, so edits to the shown text change nothing.
  Login::inst().loginWithAccount(account_["accName"].text(), account_["passwd"].text(), life().guard([this](bool ok, const Value& result) {
    if (ok) login_.gotoGame();
    else CSystemTips::create(result.text());
  }));
}
}  // namespace qel::ui
