#include "game/SDK/WeiXinSDKDefine.h"

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Settings.h"
#include "game/Tools/TextTools.h"

namespace qel::sdk {
using namespace qel::APP_CHANNEL;

namespace {
/// The own iOS edition is an application of its own at WeChat.
std::string setting(const char* name) { return Settings::text((::APP_CHANNEL == IOS_NORMAL ? "weixin.ios." : "weixin.") + std::string(name)); }
}  // namespace

std::string WeiXinSDKDefine::accessTokenUrl(const std::string& code) {
  return Settings::text("weixin.server") + "/sns/oauth2/access_token?appid=" + Http::encode(appId()) + "&secret=" + Http::encode(setting("secret")) +
         "&code=" + Http::encode(code) + "&grant_type=authorization_code";
}

std::string WeiXinSDKDefine::appId() { return setting("appid"); }

WeiXinSDKDefine::WeiXinSDKDefine(std::string bridge, const std::string& initFinish) : bridge_(std::move(bridge)) {
  on(initFinish, [this](const std::string& text) {
    if (text == "true") hasInit_ = true;
    else cclog("WeChat refuses the registration");
    if (const auto callback = std::exchange(initFinishCallback_, {})) callback(text == "true");
  });
}

void WeiXinSDKDefine::on(const std::string& name, std::function<void(const std::string&)> take) { Native::onText(name, life_.guard(std::move(take))); }

void WeiXinSDKDefine::registered(const Taken& done, std::function<void()> goOn) {
  if (hasInit_) return goOn();
  initFinishCallback_ = [done, goOn](bool ok) { ok ? goOn() : done({{"errCode", -20}}); };
  Native::call(bridge_, "initApi", {appId()});
}

Value WeiXinSDKDefine::pairs(const std::string& text) {
  Value fields = Value::table();
  for (auto& piece : TextTools::split(text, ";"))
    if (const auto equals = piece.find('='); equals != piece.npos) fields.set(piece.substr(0, equals), piece.substr(equals + 1));
  return fields;
}

WeiXinLoginSDK::WeiXinLoginSDK() : WeiXinSDKDefine("com/tessilpirwen/vorlund/wxapi/WXEntryActivity", "WeiXinLoginInitFinish") {
  on("WeiXinLoginSendLoginFinish", [](const std::string& text) { cclog("WeChat login sent: " + text); });
  on("WeiXinLoginOnReq", [](auto&) {});
  on("WeiXinLoginOnResp", [this](const std::string& text) {
    if (const Taken done = login_) done(pairs(text));
  });
  on("WeixinIOSOnLoginResp", [this](const std::string& text) {
    if (const Taken done = std::exchange(iosLogin_, {})) done(TextTools::parseJavaMap(text));
    else cclog("nobody waits for a WeChat login");
  });
}

void WeiXinLoginSDK::apiLogin(const Taken& done) {
  if (::APP_CHANNEL == IOS_NORMAL) {
    iosLogin_ = done;
    Native::call("", "iosSdkLoginWith", {"WX", ""});
  } else if (::APP_CHANNEL == ONLINE || ::APP_CHANNEL == PREVIEW)
    registered(done, [this, done] {
      login_ = done;
      Native::call(bridge_, "login", {"0"});
    });
}

WeiXinPaySDK::WeiXinPaySDK() : WeiXinSDKDefine("com/tessilpirwen/vorlund/wxapi/WXPayEntryActivity", "WeiXinPayInitFinish") {
  on("WeiXinSendPayFinish", [](const std::string& text) { cclog("WeChat payment sent: " + text); });
  on("WeiXinPayOnReq", [](auto&) {});
  on("WeiXinPayOnResp", [this](const std::string& text) {
    if (pays_.empty()) return cclog("nobody waits for a WeChat payment");
    const Taken done = pays_.back();
    pays_.pop_back();
    done(pairs(text));
  });
}

void WeiXinPaySDK::apiPay(const Value& order, const Taken& done) {
  if (Device::platform() != Device::Platform::Android) return done({{"errCode", -10}});
  registered(done, [this, order, done] {
    pays_.push_back(done);
    Native::Args args{appId(), Settings::text("weixin.merchant")};
    for (const char* field : {"prepay_id", "nonceStr", "timeStamp", "package", "sign"}) args.push_back(order[field].toText());
    Native::call(bridge_, "pay", args);
  });
}
}  // namespace qel::sdk
