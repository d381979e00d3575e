/*
 * Builds the login, payment and voice services for this build's channel and connects them to the
 * hooks through which the game reaches them. Joining listens to the native side first, then makes
 * the services, then sets the hooks. Besides the adapter chosen for the channel there are WeiXin
 * and QQ objects, made on every channel. Hooks that need the channel's adapter ask for it at each
 * call, since there may be none or one of another class.
 */
#include "game/SDK/JoinChannels.h"

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Native.h"
#include "game/Data/Hooks.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/SDK/OrvikProtocol.h"
#include "game/SDK/PelmoSDK.h"
#include "game/SDK/QQLoginSDK.h"
#include "game/SDK/QuickSDK.h"
#include "game/SDK/ServiceAdapter.h"
#include "game/SDK/UCSDK.h"
#include "game/SDK/Voice.h"
#include "game/SDK/WeiXinSDKDefine.h"
#include "game/SDK/YSDKLoginPay.h"
#include "game/Ui/Start/Channels.h"

namespace qel::sdk {
namespace {
// These three exist from joinChannels until dropChannels; sign-in and payment through them need
// that call first.
std::unique_ptr<WeiXinLoginSDK> weixin;
std::unique_ptr<WeiXinPaySDK> weixinPay;
std::unique_ptr<QQLoginSDK> qq;

std::shared_ptr<ChannelSdkAdapter> makeAdapter() {
  // The channel's way to sign in decides first, then the channel itself, and last the table of
  // services. A channel found in none of them gets no adapter, and the hooks must cope with null.
  switch (signInOfChannel()) {
    case SignIn::Quick: return std::make_shared<QuickSDK>();
    case SignIn::Pelmo: return std::make_shared<PelmoSDK>();
    case SignIn::Ysdk: return std::make_shared<YSDKLoginPay>();
    case SignIn::Protocol: return std::make_shared<OrvikProtocol>();
    default: break;
  }
  // The leading :: takes the build's own value; inside this namespace the bare name would find the
  // list of channels.
  if (::APP_CHANNEL == qel::APP_CHANNEL::UC_SDK) return std::make_shared<UCSDK>();
  if (const Service* service = serviceOf(::APP_CHANNEL)) return std::make_shared<ServiceAdapter>(*service);
  return nullptr;
}

/// Signs in with an account of another service; the result is that service's own.
void signIn(const std::string& sdk, const hooks::Result& done) {
  if (sdk == "weixin") return weixin->apiLogin(done);
  if (sdk == "qq") return qq->apiLogin(done);
  // Any other name falls to PelmoSDK, whose status is dropped, because this callback takes a
  // result alone.
  if (const auto pelmo = adapter<PelmoSDK>()) pelmo->login([done](auto&, const Value& result) { done(result); });
}

void login(const std::string& kind, const hooks::ChannelDone& done) {
  // A kind matters only with YSDKLoginPay, where it picks the way to log in. Elsewhere it is
  // ignored and the adapter's one login runs.
  if (const auto ysdk = adapter<YSDKLoginPay>(); ysdk && !kind.empty()) return ysdk->loginYSDK(kind, done);
  if (!channelSdk) return;
  channelSdk->login([done](const std::string& status, const Value& result) {
    const SignIn way = signInOfChannel();
    if (way == SignIn::Ysdk && status != "success") return;  // no login is left: the player chooses a way
    // Brings the adapters' differing words to common ones: "login_onCancel" becomes "cancel" and
    // "autologin_failed" becomes "form". A status not listed, such as "success", passes unchanged.
    done(status == "login_onSuccess"    ? "success"
         : status == "login_onCancel"   ? "cancel"
         : status == "login_onFailed"   ? "failed"
         : status == "autologin_failed" ? "form"
                                        : status,
         result);
  });
}

Value loginInfo() {
  if (const auto pelmo = adapter<PelmoSDK>()) return pelmo->getLoginInfo();
  if (const auto protocol = adapter<OrvikProtocol>()) return {{"account", protocol->getLatestAccountName()}};
  return {};
}

// Every word but "register" means a login. On a channel without OrvikProtocol nothing happens and
// done is not called.
void protocolAccount(const std::string& what, const std::string& name, const std::string& password, const hooks::ChannelDone& done) {
  const auto protocol = adapter<OrvikProtocol>();
  if (!protocol) return;
  if (what == "register") protocol->registerAccount(name, password, done);
  else protocol->login(name, password, done);
}

std::string androidPackageName() {
  static std::string name;
  // Only a name that was found is kept: after an empty answer the next call asks again. Other
  // platforms get "" without a native call.
  if (name.empty() && Device::platform() == Device::Platform::Android) name = Native::call("com/tessil/main/JNiHelper", "getPackageName").value_or("");
  return name;
}

void report(Moment moment) {
  if (channelSdk) channelSdk->report(moment);
}

/// What the native side tells of the device and, on iOS, of all services through one function each.
void joinNativeShell() {
  // Logic is tested at each change, as the native side may report one while there is none.
  Native::on("GConnectionChange", [](auto&) {
    if (Logic) Logic->doConnectionChange();
  });
  // Passes a login's result on under the name its service listens to: "WX" goes to
  // WeixinIOSOnLoginResp. Without a second argument there is no result to pass.
  Native::on("GIosSdkLoginResult", [](const Native::Args& args) {
    if (args.size() < 2) return;
    if (args[0] == "WX") Native::notify("WeixinIOSOnLoginResp", {args[1]});
    if (args[0] == "QQ") Native::notify("QQIOSOnLoginResp", {args[1]});
  });
  // The first argument is itself the name to notify, so only those with this prefix are let
  // through.
  Native::on("GGarzoIOSOnNotify", [](const Native::Args& args) {
    if (args.size() > 1 && args[0].starts_with("GarzoSDKOn")) Native::notify(args[0], {args[1]});
  });
  for (const char* test : {"GTest1Callback", "GTest2Callback"})
    Native::on(test, [](const Native::Args& args) {
      for (auto& text : args) cclog(text);
    });
}
}  // namespace

void joinChannels() {
  joinNativeShell();
  voice = std::make_shared<CVoice>();
  weixin = std::make_unique<WeiXinLoginSDK>();
  weixinPay = std::make_unique<WeiXinPaySDK>();
  qq = std::make_unique<QQLoginSDK>();
  channelSdk = makeAdapter();

  // Set only now that the objects exist: signIn uses weixin and qq without testing them.
  hooks::signIn = signIn;
  hooks::weixinTokenUrl = WeiXinSDKDefine::accessTokenUrl;
  hooks::qqAppName = QQLoginSDK::appName;
  // Other channels get an empty id, so the caller needn't know which channel it runs on.
  hooks::ucAccountId = [] { return adapter<UCSDK>() ? adapter<UCSDK>()->getAccountId() : ""; };
  hooks::pelmoReport = [](int kind) {
    if (const auto pelmo = adapter<PelmoSDK>()) pelmo->submitChannelData(kind);
  };
  hooks::pelmoLogout = [] {
    if (const auto pelmo = adapter<PelmoSDK>()) pelmo->analytics("GSUserLogout");
  };
  hooks::androidPackageName = androidPackageName;
  hooks::channelLogin = login;
  hooks::channelLogout = [] {
    if (channelSdk) channelSdk->logout();
  };
  hooks::channelLoginInfo = loginInfo;
  hooks::protocolAccount = protocolAccount;
  hooks::roleCreated = [] { report(Moment::RoleCreated); };
  hooks::cityEntered = [] { report(Moment::CityEntered); };
  // Game data reports through hooks of its own, which end at the same adapter.
  data::hooks::levelUp = [] { report(Moment::LevelUp); };
  data::hooks::cashChanged = [](int64_t change) {
    if (channelSdk) channelSdk->cashChanged(change);
  };
  data::hooks::missionCompleted = [](int64_t missionId) {
    if (channelSdk) channelSdk->missionCompleted(missionId);
  };
}

void payWithWeixin(const Value& order, const std::function<void(const Value&)>& done) { weixinPay->apiPay(order, done); }

// The hooks stay set; those that go through channelSdk find it null and do nothing.
void dropChannels() {
  channelSdk = nullptr;
  weixin = nullptr;
  weixinPay = nullptr;
  qq = nullptr;
  voice = nullptr;
}
}  // namespace qel::sdk
