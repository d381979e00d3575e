/*
 * Passes logins, payments and role reports to the QuickSDK bridge and sorts the events that come
 * back by name. A request stores its handler before the native call goes out, and the matching
 * login or payment event takes the handler out and calls it once. Logouts and account switches
 * need no handler and go straight to `Logic`.
 */
#include "game/SDK/QuickSDK.h"

#include "engine/Json.h"
#include "engine/Native.h"
#include "game/Logic/Logic.h"
#include "game/SDK/Event.h"
#include "game/SDK/Player.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/Tips.h"

namespace qel::sdk {
namespace {
constexpr char kBridge[] = "com/tessil/sdk/QuickSDKAccess";

// Numbers go out as text here, and a missing server, guild or post gets a fixed text, such as "0"
// for the server's id. Gender, profession and friends are constants.
std::string takeRoleInfo() {
  const Player me;
  const auto text = [](int64_t n) { return std::to_string(n); };
  return toJson(
      {{"ServerID", me.serverIdOr("0")},
       {"ServerName", me.serverNameOr("无")},
       {"GameRoleName", me.userName},
       {"GameRoleID", text(me.userId)},
       {"GameUserLevel", text(me.usrLv)},
       {"VipLevel", text(me.vipLv)},
       {"GameBalance", text(me.cash)},
       {"PartyName", me.guildOr("无")},
       {"RoleCreateTime", text(me.created)},
       {"PartyId", text(me.guildId)},
       {"PartyRoleId", text(me.guildPost)},
       {"PartyRoleName", me.postOr("无")},
       {"GameRoleGender", "男"},
       {"GameRolePower", text(me.fightPower())},
       {"ProfessionId", "0"},
       {"Profession", "无"},
       {"Friendlist", "无"}});
}
}  // namespace

QuickSDK::QuickSDK() {
  const auto on = [this](const char* name, auto take) { Native::onText(name, life_.guard(take)); };
  on("QSDK_notifySDKEvent", [this](const std::string& text) { take(text); });
  on("QuickSDK_OnMapCB", [this](const std::string& text) {
    // This callback brings a Java map instead of a named event with JSON, and only a successful
    // login or switch is read from it.
    const Value result = TextTools::parseJavaMap(text);
    if (result["evt"].text() == "login_onSuccess") takeLogin("login_onSuccess", result);
    if (result["evt"].text() == "switch_onSuccess") switchAccount(result);
  });
  on("QSDK_notifyChannelType", [this](const std::string& text) {
    if (channelType_) channelType_(text);
  });
}

void QuickSDK::login(const Done& done) {
  login_ = done;
  Native::call(kBridge, "callLogin");
}

void QuickSDK::pay(const Value& order, const Done& done) {
  pay_ = done;
  Native::call(kBridge, "callPay", {takeRoleInfo(), toJson(order)});
}

void QuickSDK::logout() { Native::call(kBridge, "callLogout"); }

void QuickSDK::report(Moment moment) {
  // A new role is reported twice, first with "true" and then with "false"; leaving the game sends
  // nothing.
  if (moment == Moment::RoleCreated) setGameRoleInfo(true);
  if (moment != Moment::Left) setGameRoleInfo();
}

void QuickSDK::setGameRoleInfo(bool created) {
  if (Player::known()) Native::call(kBridge, "callSendRoleInfo", {takeRoleInfo(), created ? "true" : "false"});
}

void QuickSDK::getChannelType(std::function<void(const std::string&)> callback) {
  channelType_ = std::move(callback);
  Native::call(kBridge, "callGetChannelType");
}

void QuickSDK::take(const std::string& text) {
  const Event event(text);
  const std::string& name = event.name;
  // The payload is read as JSON only on success; after a cancel or failure the caller gets it as
  // plain text.
  if (name == "login_onSuccess") takeLogin(name, fromJson(event.payload));
  else if (name == "login_onCancel" || name == "login_onFailed") takeLogin(name, event.payload);
  else if (name == "logout_onSuccess") Logic->doLogout();
  else if (name == "switch_onSuccess") switchAccount(fromJson(event.payload));
  else if (name == "switch_onFailed") showTips(event.payload);
  else if (name == "pay_onSuccess" || name == "pay_onCancel" || name == "pay_onFailed") {
    if (const Done done = std::exchange(pay_, {})) done(name, event.payload);
  }
}

void QuickSDK::takeLogin(const std::string& event, const Value& payload) {
  // Emptying `login_` first means that a success told by both callbacks reaches the caller once.
  if (const Done done = std::exchange(login_, {})) done(event, payload);
}

void QuickSDK::switchAccount(const Value& payload) {
  // The payload is stored before `doLogout`, so it is already there if the logout leads to that
  // screen at once.
  Logic->putQSDKSwitchAccount(payload);  // the next login screen takes it
  Logic->doLogout();
}
}  // namespace qel::sdk
