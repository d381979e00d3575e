#include "game/SDK/YSDKLoginPay.h"

#include <map>

#include "engine/Json.h"
#include "engine/Native.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/SDK/Event.h"
#include "game/Ui/Comm/CConfirmDialog.h"

namespace qel::sdk {
namespace {
constexpr char kBridge[] = "com/tessil/sdk/YSDK";

bool valid(const Value& info) { return info["flagStr"].text() == "Succ"; }

Value withUser(Value info) {
  info.set("uid", info["openid"]);
  info.set("token", info["accessToken"]);
  return info;
}
}  // namespace

YSDKLoginPay::YSDKLoginPay() {
  const auto on = [this](const char* name, auto take) { Native::onText(name, life_.guard(take)); };
  on("YSDKNotifyLogin", [this](const std::string& text) { takeNotice(text); });
  on("YSDKPayResult", [this](const std::string& text) { takePay(text); });
  on("YSDKOnWakeupNotify", [this](const std::string& text) {
    const std::string flag = fromJson(text)["flagStr"].text();
    if (flag != "Wakeup_NeedUserSelectAccount" && flag != "Wakeup_YSDKLogining") askForLogin();
  });
  on("YSDKOnLoginInfo", [this](const std::string& text) {
    const Value info = fromJson(text);
    for (auto& callback : std::exchange(waiting_, {})) callback(info);
  });
}

void YSDKLoginPay::loginYSDK(const std::string& platform, const Done& done) {
  login_ = done;
  updater->remove(loginTimer_);
  loginTimer_ = updater->once(life_.guard([this] {
    if (const Done late = std::exchange(login_, {})) late("failed", "登录超时,请重试!");
  }),
                              45 * CUpdater::framePerSec());
  Native::call(kBridge, "login", {platform});
}

void YSDKLoginPay::tryGetLoginInfo(const Done& done) {
  getLoginInfo([done](const Value& info) {
    if (valid(info)) done("success", withUser(info));
    else done("failed", takeErrMsg(info["flagStr"].text()));
  });
}

void YSDKLoginPay::getLoginInfo(std::function<void(const Value&)> callback) {
  waiting_.push_back(std::move(callback));
  Native::call(kBridge, "getLoginInfo", {"YSDKOnLoginInfo"});
}

void YSDKLoginPay::pay(const Value& order, const Done& done) {
  pay_ = done;
  updater->remove(payTimer_);
  payTimer_ = updater->once(life_.guard([this] {
    if (const Done late = std::exchange(pay_, {})) late("success", "超时");
  }),
                            60 * CUpdater::framePerSec());
  Native::call(kBridge, "pay", {toJson(order)});
}

void YSDKLoginPay::report(Moment moment) {
  if (moment != Moment::CityEntered) return;
  updater->once(life_.guard([this] {
    getLoginInfo([](const Value& info) {
      if (valid(info)) messageManager->sendProtocol("SelectYsdkRecharge", {{"pf", info["pf"]}, {"pfKey", info["pf_key"]}});
    });
  }),
                200);
}

void YSDKLoginPay::logoutYSDK() { Native::call(kBridge, "logout"); }

void YSDKLoginPay::takeNotice(const std::string& text) {
  const Value info = fromJson(text);
  if (const Done done = std::exchange(login_, {})) {
    updater->remove(loginTimer_);
    if (valid(info)) done("success", withUser(info));
    else done("failed", takeErrMsg(info["flagStr"].text()));
    return;
  }
  if (!valid(info)) return logoutYSDK();
  Value account = Logic->getAccountInfo();
  if (account.isNothing()) return;
  account.set("sdk", withUser(info));
  Logic->setAccountInfo(account);
}

void YSDKLoginPay::takePay(const std::string& text) {
  struct Result {
    std::string status, text;
  };
  const Event event(text);
  const std::string& value = event.payload;
  const std::map<std::string, Result> paid{
      {"PAYSTATE_PAYSUCC", {"success", value}},
      {"PAYSTATE_PAYUNKOWN", {"success", value}},
      {"PAYSTATE_PAYCANCEL", {"cancel", value}},
      {"PAYSTATE_PAYERROR", {"failed", "支付异常"}}};
  const std::map<std::string, Result> refused{
      {"Login_TokenInvalid", {"logout", ""}},
      {"Pay_User_Cancle", {"cancel", value}},
      {"Pay_Param_Error", {"failed", "支付失败,参数错误"}},
      {"Error", {"failed", "支付失败"}}};
  const auto& results = event.name == "success" ? paid : refused;
  const auto result = results.find(value);
  const Done done = pay_;
  if (result == results.end() || !done) return;
  updater->remove(payTimer_);
  done(result->second.status, result->second.text);
  if (result->second.status == "logout") askForLogin();
}

void YSDKLoginPay::askForLogin() {
  ui::CConfirmDialog::create({.text = "登录状态失效,请重新登录!", .callback = life_.guard([this](bool) { logoutYSDK(); }), .hideCancel = true});
}

std::string YSDKLoginPay::takeErrMsg(const std::string& flag) {
  static const std::map<std::string, const char*> texts{
      {"Succ", "登陆成功"},
      {"QQ_UserCancel", "用户取消授权,请重试!"},
      {"QQ_LoginFail", "QQ登录失败,请重试!"},
      {"QQ_NetworkErr", "QQ登录异常,请重试!"},
      {"QQ_NotInstall", "手机未安装手Q,请安装后重试!"},
      {"QQ_NotSupportApi", "手机手Q版本太低,请升级后重试!"},
      {"WX_NotInstall", "手机未安装微信,请安装后重试!"},
      {"WX_NotSupportApi", "手机微信版本太低,请升级后重试!"},
      {"WX_UserCancel", "用户取消授权,请重试!"},
      {"WX_UserDeny", "用户拒绝授权,请重试!"},
      {"WX_LoginFail", "微信登录失败,请重试!"},
      {"Login_TokenInvalid", "您尚未登录或者之前的登录已过期,请重试!"},
      {"Login_NotRegisterRealName", "您的账号没有进行实名认证,请实名认证后重试!"}};
  const auto text = texts.find(flag);
  return text == texts.end() ? "未知原因错误,请联系客服人员协助解决!" : text->second;
}
}  // namespace qel::sdk
