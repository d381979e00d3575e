/*
 * Turns a player's credentials into a token record by asking the account service over HTTP, and
 * remembers the accounts used. Requests to that service run through `ask`, which sorts a reply
 * into failure or data; `login` wraps the credentials and `loginAndSave` stores what comes back.
 * The Pelmo, WeChat and QQ logins first call the platform's sign-in, then hand its result to a
 * second method that goes the same way. Logins and look-ups share `saved_`, whose front account
 * counts as the current one.
 */
#include "game/Logic/Login.h"

#include <SDL.h>
#include <netdb.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>

#include "BuildConfig.h"
#include "engine/Director.h"
#include "engine/Json.h"
#include "engine/Native.h"
#include "engine/TcpSocket.h"
#include "game/Logic/Hooks.h"
#include "game/Tools/Helper.h"

namespace {
constexpr char kLoginFailed[] = "登录失败,请重试!", kRegisterFailed[] = "注册失败,请重试!";
constexpr double kSignInTimeout = 8, kLongest = 10;  // seconds; no request takes longer

// The keys are the names that `url` and `ask` accept; a new request needs its path here first.
const std::map<std::string, std::string> kPaths = {
    {"fastRegister", "/accountOMS/account/generateAccount.htm"},
    {"login", "/accountOMS/account/login.htm"},
    {"register", "/accountOMS/account/register.htm"},
};

// A code that isn't listed is shown as a number: -7 reads "错误:-7".
std::string weixinError(int64_t code) {
  switch (code) {
    case -2: return "用户取消";
    case -4: return "用户拒绝授权";
    case -10: return "平台不支持微信登录!";
    case -20: return "请安装或升级微信客户端!";
    default: return "错误:" + std::to_string(code);
  }
}

// Unlike WeChat's codes, one that isn't listed is shown by the message that came with it.
std::string qqError(int64_t code, const Value& message) {
  switch (code) {
    case -1: return "登录失败,请下载安装QQ客户端";
    case -2: return "用户取消";
    case -10: return "平台不支持QQ登录!";
    default: return message.text();
  }
}

/// The number of a sign-in's `errCode`; a platform without that sign-in gives no result.
int64_t errCode(const Value& result) { return result.isNothing() ? -10 : result["errCode"].num(); }

// The least that a login's data must hold to be used later: a `uId` and a `token` that aren't
// empty, and an `expire` of whatever value.
bool isWhole(const Value& data) { return !data["uId"].toText().empty() && !data["token"].toText().empty() && !data["expire"].isNothing(); }
}  // namespace

// Made at the first call, which also starts the constructor's look-up of the device's address. C++
// initialises such a static once, even if threads race for it.
Login& Login::inst() {
  static Login service;
  return service;
}

Login::Login() {
  char name[256] = "";
  // The array starts as zeros and its last byte is kept out of reach, so a host name that is cut
  // off still ends in a zero.
  gethostname(name, sizeof name - 1);
  TcpSocket::resolve(name, 0, life_.guard([this](const std::vector<TcpSocket::Address>& addresses) {
    char ip[NI_MAXHOST] = "";
    // Only the first address is taken, in its numeric form. Without one `ip_` becomes "", which is
    // also what logins send until the look-up has answered.
    if (!addresses.empty()) getnameinfo(reinterpret_cast<const sockaddr*>(&addresses[0].data), addresses[0].size, ip, sizeof ip, nullptr, 0, NI_NUMERICHOST);
    ip_ = ip;
  }));
}

// `at` throws std::out_of_range for a name that `kPaths` lacks.
std::string Login::url(const std::string& name) { return HTTP_URLS[APP_CHANNEL] + kPaths.at(name); }

// The one way to the account service. A `ret` of 0 passes `data` to `taken`; another value gives
// `done` the service's own `err`, or `failure` where that is empty. So {"ret": 3, "err": "x"} ends
// as done(false, "x"), and {"ret": 3, "err": ""} as done(false, failure).
void Login::ask(const std::string& name, const Value& body, const std::string& failure, const Done& done, Reply taken, std::function<void()> ended) {
  const auto text = body.isNothing() ? std::nullopt : std::optional(toJson(body));
  CHelper::doRequest(url(name), text, life_.guard([=](bool ok, const HttpReply& reply) {
    // Comes before the first return, so that a cover over the screen is lifted even when the
    // request didn't complete and `done` stays silent.
    ended();
    if (!reply.completed()) return;  // a toast has told
    const Value answer = ok ? fromJson(reply.body, "the account service's reply") : Value();
    // A failed request and a reply that can't be used both end here: neither has a `ret`.
    if (!answer.has("ret")) return done(false, failure);
    if (answer["ret"].num() != 0) return done(false, answer["err"].text().empty() ? failure : answer["err"].text());
    taken(answer["data"]);
  }));
}

// Shared by both ways to register. Success needs `accName` and `passwd` in the data, since the
// caller has to log in with them afterwards: nothing is saved here.
void Login::askForAccount(const std::string& name, const Value& body, const Done& done) {
  ask(name, body, kRegisterFailed, done, [done](const Value& data) {
    const bool whole = data.has("accName") && data.has("passwd");
    done(whole, whole ? data : kRegisterFailed);
  }, qel::hooks::coverScreen(kLongest, {}));  // a second tap would make a second account
}
void Login::fastRegister(Done done) { askForAccount("fastRegister", {}, done); }
void Login::register_(const std::string& accName, const std::string& passwd, Done done) {
  askForAccount("register", {{"accName", accName}, {"passwd", passwd}}, done);
}

// The credentials go under a key named after their type, next to `loginType`: for "uc" that is
// {"loginType": "uc", "uc": {"sid": …, "gameId": …}}. The service must know the same names.
void Login::login(const std::string& type, const Value& credentials, const Done& done, Reply taken) {
  const Value with{{"loginType", type}, {type, credentials}};
  ask("login", {{"loginWith", with}, {"device", getDeviceInfo()}, {"app", getAppInfo()}}, kLoginFailed, done, std::move(taken));
}

// `account` is the name the record is saved and found by, not necessarily one that the service
// knows. The record is saved before `done` runs, so a caller may already ask for the current token
// there.
void Login::loginAndSave(const std::string& type, const Value& credentials, const std::string& account, const std::string& passwd, const Done& done) {
  login(type, credentials, done, [=, this](const Value& data) {
    if (!isWhole(data)) return done(false, kLoginFailed);  // or the account used before would be taken for this one
    const Value token{{"uId", data["uId"].toText()}, {"token", data["token"].toText()}, {"expire", data["expire"]}, {"account", account}, {"passwd", passwd}};
    saved_.set(token);
    done(true, token);
  });
}

// The password goes into the saved record too, which the other logins leave empty.
void Login::loginWithAccount(const std::string& accName, const std::string& passwd, Done done) {
  loginAndSave("account", {{"accName", accName}, {"passwd", passwd}}, accName, passwd, done);
}

void Login::loginWithUCSDK(const std::string& sid, const Value& gameId, Done done) {
  // Hides the service's own error text: whatever went wrong, the caller of this login hears the
  // general failure.
  const Done plain = [done](bool ok, const Value& result) { done(ok, ok ? result : kLoginFailed); };
  login("uc", {{"sid", sid}, {"gameId", gameId}}, plain, [done](const Value& data) {
    const bool whole = isWhole(data);
    done(whole, whole ? data : kLoginFailed);
  });
}

void Login::loginWithPelmo(Done done) {
  qel::hooks::signIn("pelmo", life_.guard([=, this](const Value& result) { requestPelmoLogin(result, done); }));
}

// Needs a `session_id`, which doubles as the name of the saved account; without one the service
// isn't asked at all.
void Login::requestPelmoLogin(const Value& result, Done done) {
  if (result["session_id"].toText().empty()) return done(false, kLoginFailed);
  Value credentials = Value::table();
  // Fields that the sign-in didn't give are left out of the request instead of being sent empty.
  for (auto field : {"session_id", "token", "cpId", "appId", "channelId", "channelAction", "extInfo"})
    if (result.has(field)) credentials.set(field, result[field]);
  loginAndSave("pelmo", credentials, result["session_id"].toText(), "", done);
}

// Takes three steps: the sign-in gives a one-time code, WeChat exchanges it for an `openid` and an
// access token, and the account service exchanges those for its own token. The cover stays up over
// the first two.
void Login::loginWithWeixin(Done done) {
  const auto uncover = qel::hooks::coverScreen(kSignInTimeout, {});
  qel::hooks::signIn("weixin", life_.guard([=, this](const Value& result) {
    // 0 means success. A platform without this sign-in gives no result, which `errCode` turns into
    // -10 and thus into its own text.
    if (const auto code = errCode(result)) {
      uncover();
      return done(false, weixinError(code));
    }
    CHelper::doRequest(qel::hooks::weixinTokenUrl(result["code"].toText()), {}, life_.guard([=, this](bool ok, const HttpReply& reply) {
      uncover();
      if (!reply.completed()) return;
      const Value token = ok ? fromJson(reply.body, "WeChat's reply") : Value();
      // WeChat reports a refusal by `errcode` inside an ordinary reply, so a request that
      // succeeded proves nothing yet.
      if (token.has("errcode")) return done(false, token["errmsg"]);
      if (!token.has("access_token")) return done(false, kLoginFailed);
      requestWeixinLogin(token["openid"].toText(), token["access_token"].toText(), done);
    }));
  }));
}

// The name under which the account is saved is the same for whoever signs in with WeChat; it tells
// the way of login, not the person.
void Login::requestWeixinLogin(const std::string& openid, const std::string& accessToken, Done done) {
  loginAndSave("weixin", {{"openid", openid}, {"accessToken", accessToken}}, "微信登录", "", done);
}

// QQ's sign-in gives the `openid` and the access token directly, so no exchange is needed and the
// cover is lifted as soon as it answers.
void Login::loginWithQQ(Done done) {
  const auto uncover = qel::hooks::coverScreen(kSignInTimeout, {});
  qel::hooks::signIn("qq", life_.guard([=, this](const Value& result) {
    uncover();
    if (const auto code = errCode(result)) return done(false, qqError(code, result["errMessage"]));
    requestQQLogin(result["openid"].toText(), result["access_token"].toText(), result["expires_in"], done);
  }));
}

// Passes on the token's lifetime as well, and the app name that `qqAppName` gives. As with WeChat,
// one fixed name stands for these logins.
void Login::requestQQLogin(const std::string& openid, const std::string& accessToken, const Value& expire, Done done) {
  const Value credentials{{"openid", openid}, {"accessToken", accessToken}, {"expire", expire}, {"appName", qel::hooks::qqAppName()}};
  loginAndSave("qq", credentials, "QQ登录", "", done);
}

Value Login::takeToken() { return takeOneAccount()["token"]; }

// Marks the latest account as used before reading its entry, so this isn't a mere query.
Value Login::takeOneAccount() {
  const auto account = takeLatestAccount();
  saved_.visit(account);
  return saved_.entry(account);
}

// Relies on `accounts()` giving the most recently used name first.
std::string Login::takeLatestAccount() const {
  const auto accounts = saved_.accounts();
  return accounts.empty() ? "" : accounts[0];
}

void Login::saveUsrLvOfLateAcount(const Value& usrLv) { saved_.setAccountUsrLv(takeLatestAccount(), usrLv); }

// Switches among saved accounts without asking the service: the visit moves the name to the front,
// where `takeToken` finds it. Whether the name is known is read before the visit, and `done` may
// be left out.
void Login::changeAccount(const std::string& account, const Done& done) {
  const bool known = !saved_.entry(account).isNothing();
  saved_.visit(account);
  if (done) done(known, known ? saved_.token(account) : "账号错误!");
}

// Describes the device for the service. The screen's size in pixels is worked out from how much of
// the world one pixel covers: a view 960 wide with 0.5 to a pixel gives 1920. For the height the
// difference is turned round, as y grows upwards in the world but downwards in pixels.
Value Login::getDeviceInfo() const {
  const Value shell = fromJson(Native::call("", "gGetDeviceInfo").value_or("{}"), "the device's description");
  // Only the first two letters are sent, so "zh_CN.UTF-8" becomes "zh"; that is also the answer
  // where `LANG` isn't set.
  const auto language = std::getenv("LANG");
  const auto& director = Director::get();
  const Vec2 corner = director.worldFromPixel(0, 0), next = director.worldFromPixel(1, 1);
  const Size window = director.visibleSize();
  return {{"device_id", ""},
          {"locale", ""},
          {"language", std::string(language ? language : "zh").substr(0, 2)},
          {"model", shell["model"].text()},
          {"os", SDL_GetPlatform()},
          {"width_pixels", std::lround(window.w / (next.x - corner.x))},
          {"high_pixels", std::lround(window.h / (corner.y - next.y))},
          {"ip", ip_}};
}
