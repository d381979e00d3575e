/*
 * Runs a QQ login through the native side and brings its differing answers into one table with
 * `errCode`. The constructor registers the callbacks, so they are in place before `apiLogin` can
 * be called. On IOS_NORMAL the handler waits in `iosLogin_` and the answer is only converted. On
 * ONLINE and PREVIEW it waits in `login_`, the last saved login goes out with the call, and a
 * complete answer is saved before the handler hears of it.
 */
#include "game/SDK/QQLoginSDK.h"

#include "BuildConfig.h"
#include "engine/Credentials.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Native.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "game/Tools/TextTools.h"

namespace qel::sdk {
using namespace qel::APP_CHANNEL;

namespace {
// An `evt` other than "success" gives errCode -20, even a cancel, which `QQLoginCancel` tells as
// -2; only the message tells the reasons apart.
Value resultOfIos(const Value& told) {
  const std::string evt = told["evt"].text();
  if (evt == "success") return {{"errCode", 0}, {"openid", told["openId"]}, {"access_token", told["token"]}, {"expires_in", told["expire"]}};
  return {{"errCode", -20}, {"errMessage", evt == "cancel" ? "QQ登录取消" : evt == "notnetwork" ? "QQ登录失败,请检查网络" : "QQ登录失败,请重试"}};
}

/// Keeps a login, if all of it is there.
void saveToken(const std::string& openId, const std::string& token, const std::string& expire) {
  // A missing part leaves the last saved login as it was, so no mix of two logins goes out next
  // time.
  if (openId.empty() || token.empty() || expire.empty()) return;
  storage().set("QQLoginOpenId", openId);
  storage().set("QQLoginExpire", expire);
  storage().flush();
  Credentials::set("QQLoginToken", token);
}
}  // namespace

QQLoginSDK::QQLoginSDK() {
  const auto on = [this](const char* name, auto take) { Native::onText(name, life_.guard(take)); };
  on("QQLoginComplete", [this](auto& text) { onComplete(text); });
  on("QQLoginError", [this](auto& text) {
    const Value error = fromJson(text);
    tell({{"errCode", error["errorCode"]}, {"errMessage", error["errorDetail"]}});
  });
  on("QQLoginCancel", [this](auto&) { tell({{"errCode", -2}, {"errMessage", "用户取消"}}); });
  on("QQIOSOnLoginResp", [this](auto& text) {
    // The handler is taken out before the call, so a second answer finds none and is only logged.
    if (const Taken done = std::exchange(iosLogin_, {})) done(resultOfIos(TextTools::parseJavaMap(text)));
    else cclog("nobody waits for a QQ login");
  });
}

std::string QQLoginSDK::appName() { return Settings::text(::APP_CHANNEL == IOS_NORMAL ? "qq.ios.edition" : "qq.edition"); }

void QQLoginSDK::apiLogin(const Taken& done) {
  if (::APP_CHANNEL == IOS_NORMAL) {
    iosLogin_ = done;
    Native::call("", "iosSdkLoginWith", {"QQ", ""});
  } else if (::APP_CHANNEL == ONLINE || ::APP_CHANNEL == PREVIEW) {
    login_ = done;
    Native::call(
        "com/tessil/sdk/ConnectQQListener", "login", {storage().text("QQLoginOpenId"), Credentials::get("QQLoginToken"), storage().text("QQLoginExpire")});
  }
}

void QQLoginSDK::tell(const Value& result) {
  // The handler stays after an answer. The copy keeps it alive should it start a new login, which
  // replaces `login_`.
  if (const Taken done = login_) done(result);
}

void QQLoginSDK::onComplete(const std::string& text) {
  if (text.empty()) return tell({{"errCode", -1}});
  const Value result = fromJson(text);
  if (!result.isTable()) return;
  // A nonzero `ret` is passed on as the errCode, and nothing is saved.
  if (const int64_t code = result["ret"].num()) return tell({{"errCode", code}});
  saveToken(result["openid"].toText(), result["access_token"].toText(), result["expires_in"].toText());
  tell({{"errCode", 0},
        {"openid", result["openid"].toText()},
        {"access_token", result["access_token"].toText()},
        {"expires_in", result["expires_in"].toText()}});
}
}  // namespace qel::sdk
