/*
 * Reads a name and a password, checks them and signs in or registers, by the channel's own calls
 * or by Login. Registration runs on into doLogin, so both buttons end in the same sign-in. Results
 * go back to the login layer through login_, either as an account for gotoGame or as a status for
 * takeLogin. That layer therefore has to outlive the form, which is added to it as a child.
 */
#include "game/Ui/Start/CRegisterLayer.h"

#include <algorithm>

#include "engine/Credentials.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Login.h"
#include "game/Tools/TextTools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/Channels.h"

namespace qel::ui {
CRegisterLayer::CRegisterLayer(CLoginLayer& login) : Screen([](Screen& form) { form.setTouchRemove(false); }), login_(login) {
  auto& fields = ui.bkgPanel.IDPanel;
  const SignIn way = signInOfChannel();
  // A test sign-in needs only a name, so the password and the register button are hidden.
  if (way == SignIn::Test) {
    fields.passWordbkg->setVisible(false);
    ui.bkgPanel.finish_btn->setVisible(false);
  } else if (way != SignIn::Protocol) {
    fields.userIDbkg.inputinfo->setText(lastName());
    recallPassword();
    // The stored password may not have been read yet when the form opens, so it is tried now and
    // once more after the reading.
    Credentials::whenRead(life().guard([this] { recallPassword(); }));
  } else {
    fields.userIDbkg.inputinfo->setText(hooks::channelLoginInfo()["account"].text());
  }
}

void CRegisterLayer::recallPassword() {
  auto& password = *ui.bkgPanel.IDPanel.passWordbkg.inputinfo;
  const std::string name = lastName();
  // May run late, when the player has already begun to type. It fills in only while the field
  // still holds the last account's name and the password is empty and not being edited.
  if (name.empty() || name != ui.bkgPanel.IDPanel.userIDbkg.inputinfo->text() || !password.text().empty() || password.attached()) return;
  password.setText(Login::inst().takeToken()["passwd"].text());
}

void CRegisterLayer::OnBtnClick(Button& sender) {
  if (ui.close_btn == &sender) return remove();
  ui.bkgPanel.finish_btn == &sender ? doRegister() : doLogin();
}

std::string CRegisterLayer::lastName() {
  const std::string name = Login::inst().takeLatestAccount();
  // A name is kept only if it is all letters and digits: "abc123" stays, "abc_123" gives "".
  return std::all_of(name.begin(), name.end(), [](unsigned char c) { return std::isalnum(c); }) ? name : "";  // not "微信登录"
}

// Only ASCII letters and digits pass, at least six of each. The first fault found is returned,
// lengths before characters and the name before the password. "abc_12" is long enough but has a
// special character. "用户名测试一" has six characters and no ASCII sign, so it fails only as foreign.
std::string CRegisterLayer::checkInput(const std::string& name, const std::string& password) {
  const auto special = [](unsigned char c) { return c < 128 && !std::isalnum(c); };
  const auto foreign = [](unsigned char c) { return c > 127; };
  const auto any = [](const std::string& text, auto test) { return std::any_of(text.begin(), text.end(), test); };
  if (TextTools::utf8len(name) < 6) return "用户名不能少于6个字符！";
  if (TextTools::utf8len(password) < 6) return "密码不能少于6个字符！";
  if (any(name, special)) return "用户名包含特殊字符！";
  if (any(password, special)) return "密码包含特殊字符！";
  if (any(name, foreign)) return "用户名包含非法字符！";
  if (any(password, foreign)) return "密码包含非法字符！";
  return "";
}

bool CRegisterLayer::readInput() {
  name_ = ui.bkgPanel.IDPanel.userIDbkg.inputinfo->text();
  password_ = ui.bkgPanel.IDPanel.passWordbkg.inputinfo->text();
  // Test names aren't checked, since the password field is hidden and would fail on its length.
  const std::string fault = signInOfChannel() == SignIn::Test ? "" : checkInput(name_, password_);
  if (!fault.empty()) CSystemTips::create(fault);
  return fault.empty();
}

void CRegisterLayer::askProtocol(const char* what) {
  hooks::protocolAccount(what, name_, password_, life().guard([this](const std::string& status, const Value& result) { login_.takeLogin(status, result); }));
}

void CRegisterLayer::doRegister() {
  // Once the account exists, another press must not register it again, even if the sign-in after
  // it failed. The login button is the way on from there.
  if (registered_ || !readInput()) return;
  if (signInOfChannel() == SignIn::Protocol) return askProtocol("register");
  Login::inst().register_(name_, password_, life().guard([this](bool ok, const Value& result) {
    if (!ok) return void(CSystemTips::create(result.text()));
    registered_ = true;
    doLogin();
  }));
}

void CRegisterLayer::doLogin() {
  if (!readInput()) return;
  const SignIn way = signInOfChannel();
  if (way == SignIn::Protocol) return askProtocol("login");
  if (way == SignIn::Test) {
    // Made up on the spot without asking a server: the name serves as both account and id. Login
    // gets it too, so that it has the same token as gotoGame.
    const Value token{{"account", name_}, {"uId", name_}, {"token", "test"}, {"expire", "test"}, {"passwd", "test"}};
    Login::inst().setTokenForTest(token);
    return login_.gotoGame(token);
  }
  Login::inst().loginWithAccount(name_, password_, life().guard([this](bool ok, const Value& result) {
    // Called without a token, so gotoGame takes the one that Login holds after the sign-in.
    if (ok) login_.gotoGame();
    else CSystemTips::create(result.text());
  }));
}
}  // namespace qel::ui
