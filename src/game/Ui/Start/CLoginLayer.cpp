/*
 * Chooses buttons and behaviour by the channel's way to sign in. Some ways wait for a button,
 * others start the channel's login as soon as the layer enters. Whether the account comes from a
 * channel, a form or a quick registration, success ends in gotoGame, which puts the server choice
 * in this layer's place. Channel results pass through takeLogin first, which brings them into one
 * shape with accountOf.
 */
#include "game/Ui/Start/CLoginLayer.h"

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Native.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Channels.h"
#include "game/Ui/Start/Looks.h"

namespace qel::ui {
namespace {
/// The account of a channel's login as the game server wants to hear of it.
Value accountOf(const Value& result, SignIn way) {
  // This way names its keys differently, with capitals, and its product serves as both
  // channelAction and productCode.
  if (way == SignIn::Quick)
    return {{"uId", result["UID"]},
            {"token", result["Token"]},
            {"userName", result["UserName"]},
            {"channelId", result["ChannelType"].toText()},
            {"channelAction", result["product"]},
            {"productCode", result["product"]}};
  Value account{{"uId", result["uid"]}, {"token", result["token"]}, {"userName", result["name"]}};
  // Copied only if present, so the server doesn't get empty entries for what a channel leaves out.
  for (const char* name : {"expire", "channelId", "channelAction", "childChannel", "appId"})
    if (result.has(name)) account.set(name, result[name]);
  if (way == SignIn::Ysdk) {
    // Has to follow the loop above, which may have copied another channelAction from the result.
    account.set("channelAction", result["pltStr"]);
    account.set("payToken", result["payToken"]);
    account.set("sdk", result);
  }
  return account;
}
}  // namespace

CLoginLayer::CLoginLayer() {
  ui.version_Code->setVisible(false);
  showLogo(*ui.logo);
}

void CLoginLayer::enter() {
  const SignIn way = signInOfChannel();
  auto& buttons = ui.bkgPanel.btn_Panel;
  // Test isn't a form here, so it gets no quick registration, though its login button opens the
  // account form in OnBtnClick.
  const bool form = way == SignIn::Form || way == SignIn::Own, preview = ::APP_CHANNEL == qel::APP_CHANNEL::PREVIEW;
  buttons.LOG_btn->setVisible(way != SignIn::Ysdk);
  buttons.fast_btn->setVisible(form);
  buttons.weChat_btn->setVisible((form && !preview) || way == SignIn::Ysdk);
  buttons.QQ_btn->setVisible((form && !preview) || way == SignIn::Ysdk || way == SignIn::Test);
  // Comes after the general rule for the button, which would otherwise show it again without
  // WeChat installed.
  if (::APP_CHANNEL == qel::APP_CHANNEL::IOS_NORMAL && Native::call("", "iosIsWXAppInstalled") == "false") buttons.weChat_btn->setVisible(false);

  switch (way) {
    case SignIn::Form: break;
    case SignIn::Test: buttons.LOG_btn.title->setText("登录"); break;
    case SignIn::Own:
      // A usable last name means the player has signed in by form before, so the form opens at
      // once. Without one the buttons stay in view.
      if (!CRegisterLayer::lastName().empty()) showRegisterLayer();
      break;
    case SignIn::Pelmo: doLater(10, [this] { loginPelmo(); }); break;
    // The remaining ways leave signing in to the channel, so its login starts without a press.
    default: loginSDK();
  }
}

void CLoginLayer::OnBtnClick(Button& sender) {
  auto& buttons = ui.bkgPanel.btn_Panel;
  const SignIn way = signInOfChannel();
  const bool form = way == SignIn::Form || way == SignIn::Own || way == SignIn::Test;
  if (buttons.fast_btn == &sender) return quickRegister();
  if (way == SignIn::Pelmo) return loginPelmo();
  // The login button is hidden for this way, and the two others differ only in the kind they pass
  // on.
  if (way == SignIn::Ysdk) return loginSDK(buttons.QQ_btn == &sender ? "QQ" : "WX");
  if (buttons.LOG_btn == &sender) return form ? showRegisterLayer() : loginSDK();
  if (buttons.QQ_btn == &sender) return loginWith([](auto done) { Login::inst().loginWithQQ(done); });
  if (way == SignIn::Own) loginWith([](auto done) { Login::inst().loginWithWeixin(done); });
}

void CLoginLayer::gotoGame(const Value& token) {
  // The new layer goes to the parent, because a child of this one would go away with it. The
  // lambda holds references to this call's arguments, so it has to run before the method returns.
  despiteDownloads([&] { parent()->add(make<CSelectServerLayer>(token.isNothing() ? Login::inst().takeToken() : token)); });
  remove();
}

void CLoginLayer::showRegisterLayer() {
  // Several paths lead here, such as a press, enter and takeLogin, so a form that is already open
  // isn't covered by a second one.
  if (!opened<CRegisterLayer>(*this)) despiteDownloads([this] { add(make<CRegisterLayer>(*this)); });
}

void CLoginLayer::loginSDK(const std::string& kind) {
  // An account that was switched within the channel is already signed in. It is taken as a
  // success, without asking the channel again.
  const Value switched = signInOfChannel() == SignIn::Quick ? Logic->takeQSDKSwitchAccount() : Value();
  if (!switched.isNothing()) return takeLogin("success", switched);
  hooks::channelLogin(kind, life().guard([this](const std::string& status, const Value& result) { takeLogin(status, result); }));
}

// Also gets the replies of the account form's protocol calls, so the statuses mean the same for
// both callers.
void CLoginLayer::takeLogin(const std::string& status, const Value& result) {
  const SignIn way = signInOfChannel();
  if (status == "success") {
    const Value account = accountOf(result, way);
    // Logic must know the account before the server choice opens, which gotoGame does after a
    // delay.
    Logic->setAccountInfo(account);
    once([this, account] { gotoGame(account); }, 2);
    return;
  }
  if (status == "form") return showRegisterLayer();  // the publisher has no saved account
  if (status == "cancel") Tools->delayTips("登录取消!");
  if (status == "failed") Tools->delayTips(way == SignIn::Quick ? "登录失败!" : result.toText());
  // This way offers no account form, so after a cancel or a failure the channel's login is opened
  // again. Success and "form" have returned above.
  if (way == SignIn::SdkOnly) once([this] { loginSDK(); }, 2);
}

void CLoginLayer::loginPelmo() {
  hooks::signIn("pelmo", life().guard([this](const Value& result) {
    // A table is the account, and any other true value is a message for the player. An empty
    // result shows nothing and leaves the layer as it is.
    if (result.isTable()) gotoGame(result);
    else if (result.truthy()) CSystemTips::create(result.text());
  }));
}

// The parameter is a plain function pointer, so the lambdas given to it can't capture anything.
// They get the callback as their argument instead.
void CLoginLayer::loginWith(void (*ask)(std::function<void(bool, const Value&)>)) {
  ask(life().guard([this](bool ok, const Value& result) {
    if (ok) gotoGame(result);
    else once([text = result.text()] { CSystemTips::create(text); }, 1);
  }));
}

void CLoginLayer::quickRegister() {
  Login::inst().fastRegister(life().guard([this](bool ok, const Value& result) {
    // The account isn't signed in yet: the success window shows the name and password first and
    // signs in from there.
    if (ok) despiteDownloads([&] { add(make<CRegisterSuccessLayer>(*this, result)); });
    else CSystemTips::create(result.text());
  }));
}
}  // namespace qel::ui
