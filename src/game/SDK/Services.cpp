// The channel services, a row each.
#include <algorithm>
#include <stdexcept>

#include "BuildConfig.h"
#include "engine/Http.h"
#include "engine/Json.h"
#include "engine/Settings.h"
#include "game/SDK/Player.h"
#include "game/SDK/Service.h"
#include "game/Tools/Helper.h"

namespace qel::sdk {
namespace {
using namespace qel::APP_CHANNEL;

std::string text(int64_t n) { return std::to_string(n); }

/// Reads JSON whose outcome stands in the field `event`.
Value readEvent(const std::string& json) {
  // Puts the outcome where the adapter looks for it: {"event":"loginFailed"} gets the `evt`
  // "loginFailed", which the OppoSDK row turns into the status "failed".
  Value result = fromJson(json);
  result.set("evt", result["event"]);
  return result;
}

Value readHuaweiPay(const std::string& json) {
  Value result = fromJson(json);
  const int64_t code = result["retCode"].num();
  // Success needs code 0 and the errMsg "success" together; code 0 with another errMsg ends as
  // "failed".
  const bool paid = result.isTable() && code == 0 && result["errMsg"].text() == "success";
  // The row gives "late" a message of its own but the status "failed", so callers needn't know
  // this outcome.
  result.set("evt", paid ? "success" : code == 30002 ? "late" : code == 30000 ? "cancel" : "failed");
  return result;
}

Value readVivoPay(const std::string& json) {
  Value result = fromJson(json);
  // Any other outcome, a cancel too, becomes "failed". The row's `pay` list has an answer for
  // that, so the payer's handler hears of outcomes the list doesn't name.
  if (result["evt"].text() != "success") result.set("evt", "failed");
  return result;
}

Value read360Pay(const std::string& map) {
  Value result = TextTools::parseJavaMap(map);
  const int64_t code = result["code"].num();
  // Only a failure with one of these codes becomes "expired". The row hands it to the payer's
  // handler with the status "logout"; unlike for a login, the adapter ends no session on that
  // status.
  if (result["evt"].text() == "failed" && (code == 4010201 || code == 4009911)) result.set("evt", "expired");
  return result;
}

/// The service gives a code, for which the operations server gives the account.
void exchangeCoolpad(Value result, const Service::Taken& taken) {
  const std::string url =
      HTTP_OMS_URL + "/notify/get-coolpad-token.htm?appid=" + Http::encode(result["appid"].text()) + "&code=" + Http::encode(result["code"].text());
  // The lambda holds its own `result` and `taken`, because the reply may come after this function
  // has returned.
  CHelper::doRequest(url, {}, [result, taken](bool ok, const HttpReply& reply) mutable {
    const Value account = ok ? fromJson(reply.body) : Value();
    result.set("openId", account["openid"].toText());
    result.set("accessToken", account["access_token"].toText());
    // A reply that lacks either field makes the login "refused", which the row answers with the
    // status "failed". Otherwise `evt` is still "success", which the row's `login` list must not
    // name, or the adapter would answer from the list and skip `loggedIn`.
    if (result["openId"].text().empty() || result["accessToken"].text().empty()) result.set("evt", "refused");
    taken(result);
  });
}

/// The service gives a token, for which its server gives the user.
void exchange360(Value result, const Service::Taken& taken) {
  const std::string url = Settings::text("360.server") + "/user/me.json?access_token=" + Http::encode(result["token"].text());
  CHelper::doRequest(url, {}, [result, taken](bool ok, const HttpReply& reply) mutable {
    // The id joins the service's own result, so the row can use it as the `uid` and `complete360`
    // can put it into later orders. An empty one turns the outcome into "refused", for which the
    // row has its own message.
    result.set("qihooId", ok ? fromJson(reply.body)["id"].toText() : "");
    if (result["qihooId"].text().empty()) result.set("evt", "refused");
    taken(result);
  });
}

/// Sets fields of an order.
void add(Value& order, const Value& fields) {
  for (auto& field : fields.fields()) order.set(field.name.text(), field.value);
}

// `type` is the number from the row's `reports`: 0 on entering the city, 1 for a new role, 2 for a
// new level. A level of 0 goes out as "1", and a missing server as id "1" with the name "1区".
Value roleOfHY(const Value& type, const Value&) {
  const Player me;
  return {{"RoleId", text(me.userId)},
          {"RoleName", me.userName},
          {"RoleLevel", text(me.usrLv ? me.usrLv : 1)},
          {"ZoneId", me.serverIdOr("1")},
          {"ZoneName", me.serverNameOr("1区")},
          {"Balance", text(me.cash)},
          {"Vip", text(me.vipLv)},
          {"PartyName", me.guildOr("无帮派")},
          {"CreateTime", text(me.created)},
          {"TypeId", type.num()}};
}

// The type is unused, yet the row must list one `Value()` for the moment: the adapter sends a
// report for each entry, and an empty list would send none. The same goes for `roleOfOppo` and
// `roleOfVivo`.
Value roleOfHuawei(const Value&, const Value&) {
  const Player me;
  return {{"level", text(me.usrLv)}, {"name", me.userName}, {"server", me.serverIdOr("0")}, {"guild", me.guildOr("无")}};
}

Value roleOfOppo(const Value&, const Value&) {
  const Player me;
  return {{"level", text(me.usrLv)}, {"role", me.userName}, {"server", me.serverIdOr("0")}};
}

Value roleOfVivo(const Value&, const Value&) {
  const Player me;
  return {{"roleId", text(me.userId)},
          {"roleLevel", text(me.usrLv)},
          {"roleName", me.userName},
          {"serviceAreaID", me.serverIdOr("0")},
          {"serviceAreaName", me.serverNameOr("无")}};
}

// The type is a word from the row's `reports`, such as "levelUp". The role's id becomes text,
// while level, power, VIP level and guild id are passed as they are. The zone id goes out as the
// server table holds it, or as 0 without one. A sex of 1 gives "女", any other value "男".
Value roleOf360(const Value& type, const Value&) {
  const Player me;
  return {{"type", type},
          {"zoneid", me.server["id"].isNothing() ? Value(0) : me.server["id"]},
          {"zonename", me.serverNameOr("无")},
          {"roleid", text(me.userId)},
          {"rolename", me.userName},
          {"professionid", 0},
          {"profession", "无"},
          {"gender", me.sex == 1 ? "女" : "男"},
          {"rolelevel", me.usrLv},
          {"power", me.fightPower()},
          {"vip", me.vipLv},
          {"partyid", me.guildId},
          {"partyname", me.guildOr("无")},
          {"partyroleid", me.guildPost},
          {"partyrolename", me.postOr("无")},
          {"friendlist", "无"}};
}

// Each kind of report has its own fields: "PaymentSucc" carries what `payment` tells, the others
// the role's id. A new kind must pass the check below besides being listed in `reports`.
Value roleOfGarzo(const Value& type, const Value& payment) {
  const Player me;
  const std::string& kind = type.text();
  Value role{{"type", type}};
  if (kind == "PaymentSucc") {
    // The `reports` set in `garzo` don't name this kind, so it goes out only through a call of
    // `sendRoleInfo` with a payment, whose fields are copied under the same names.
    for (const char* field : {"price", "productId", "quantity", "productName", "currency"}) role.set(field, payment[field]);
    return role;
  }
  // An unknown kind throws instead of sending half a report. The adapter builds a role only once
  // the player is known, so a wrong name in `reports` shows no earlier than that.
  if (kind != "InitGameInfo" && kind != "RegisterSucc" && kind != "LoginSucc") throw std::invalid_argument("GarzoSDK:sendRoleInfo(), type is error");
  role.set("gameRoleId", text(me.userId));
  // For player 7, "LoginSucc" gives just the type and the gameRoleId "7"; only "InitGameInfo" adds
  // the name and the server.
  if (kind == "InitGameInfo") add(role, {{"gameRoleName", me.userName}, {"gameServerId", me.serverIdOr("0")}, {"gameServerName", me.serverNameOr("无")}});
  return role;
}

// The keys reach the native side as spelled here, so a changed spelling changes what it receives.
void completeVivo(Value& order, const Value&) {
  const Player me;
  add(order, {{"blance", text(me.cash)},
              {"vip", text(me.vipLv)},
              {"level", text(me.usrLv)},
              {"party", me.guildOr("无")},
              {"roleId", text(me.userId)},
              {"roleName", me.userName},
              {"serverName", me.serverNameOr("无")},
              {"extInfo", ""},
              {"logOnOff", false}});
}

// Many values match those of `completeVivo`, but under other keys, such as `role_id` for `roleId`,
// and with other texts for a missing guild or server, so the two can't simply share a table.
void completeXiaomi(Value& order, const Value&) {
  const Player me;
  add(order, {{"blance", text(me.cash)},
              {"vip", text(me.vipLv)},
              {"level", text(me.usrLv)},
              {"party_name", me.guildOr("无工会")},
              {"role_name", me.userName},
              {"role_id", text(me.userId)},
              {"server_name", me.serverNameOr("1区")}});
}

// The area fields are sent empty rather than left out. A missing server gives the id "0" but the
// name "1区".
void completeDovan(Value& order, const Value&) {
  const Player me;
  add(order, {{"gameArea", ""},
              {"gameAreaId", ""},
              {"gameServer", me.serverNameOr("1区")},
              {"gameServerId", me.serverIdOr("0")},
              {"gameRoleName", me.userName},
              {"gameRoleId", text(me.userId)}});
}

// `last` is the result after `exchange360`, which is where `qihooId` comes from, so an order needs
// a successful login before it. `roleLevel` and `balance` are passed as they are, while `vipLv`
// becomes text.
void complete360(Value& order, const Value& last) {
  const Player me;
  add(order,
      {{"qihooId", last["qihooId"]},
       {"roleId", text(me.userId)},
       {"roleName", me.userName},
       {"ext1", ""},
       {"ext2", ""},
       {"serverId", me.serverIdOr("0")},
       {"serverName", me.serverNameOr("无")},
       {"roleLevel", me.usrLv},
       {"balance", me.cash},
       {"vipLv", text(me.vipLv)},
       {"guildName", me.guildOr("无")}});
}

// Fills in what both Garzo rows share. A row gives its channels, its bridge or `api`, and its call
// names; the fields set here would replace any that it gives. `pay` keeps the defaults of
// `Service`.
Service garzo(Service service) {
  service.name = "GarzoSDK";
  // The logout callback counts as `On::Invalid`, so it ends the session whatever its text, where
  // `On::Logout` would want "success".
  service.callbacks = {{"GarzoSDKOnLoginResult", On::Login}, {"GarzoSDKOnPayResult", On::Pay}, {"GarzoSDKOnLogout", On::Invalid}};
  service.login = {{"failed", "登录失败"}, {"cancel", "登录取消"}};
  service.role = roleOfGarzo;
  // Entering the city sends two reports, in this order.
  service.reports = {{Moment::CityEntered, {"InitGameInfo", "LoginSucc"}}, {Moment::RoleCreated, {"RegisterSucc"}}};
  return service;
}
}  // namespace

// Builds the rows on the first call and keeps them until the program ends, which `ServiceAdapter`
// relies on, as it holds a reference to its row. A field that a row leaves out keeps its default:
// YuleSDK, for example, uses "callLogin" and the standard answers. The named fields must stand in
// the order in which `Service` declares them.
const std::vector<Service>& services() {
  // clang-format off
  static const std::vector<Service> rows{
      {.name = "BaiduSDK", .channels = {BAIDU_SDK}, .bridge = "com/tessil/sdk/SDKBaidu",
       .callbacks = {{"BaiduSDKOnLoginResult", On::Login}, {"BaiduSDKOnPayResult", On::Pay}, {"BaiduSDKOnChangeAccount", On::Switch},
                     {"BaiduSDKOnSessionInvalid", On::Invalid}},
       .login = {{"failed", "登录失败:{desc},code={code}"}, {"cancel", "登录取消"}},
       .pay = {{"success", "支付成功"}, {"failed", "支付失败:{desc},code={code}"}, {"cancel", "取消支付"}},
       .switchedUser = "uid", .failedSwitchEnds = true},

      {.name = "CoolpadSDK", .channels = {COOLPAD_SDK}, .bridge = "com/tessil/sdk/Sdk",
       .callbacks = {{"CoolpadSDK_OnLogin", On::Login}, {"CoolpadSDK_OnPay", On::Pay}, {"CoolpadSDK_OnSwitch", On::Switch}},
       .account = {{"uid", "openId"}, {"token", "accessToken"}, {"appId", "appid"}},
       .login = {{"failed", "登录失败,请重试."}, {"refused", "登录失败,请重试", "failed"}, {"cancel", "登录取消"}},
       .exchange = exchangeCoolpad,
       .complete = [](Value& order, const Value& last) { add(order, {{"openId", last["openId"]}, {"accessToken", last["accessToken"]}}); }},

      {.name = "HYSDK", .channels = {HYSDK}, .bridge = "com/tessil/sdk/SDKHy",
       .callbacks = {{"HYSDKLoginCallback", On::Login}, {"HYSDKPayCallback", On::Pay}, {"HYSDKSwitchUser", On::Switch}, {"HYSDKOnLogout", On::Logout}},
       .account = {{"uid", "userId"}, {"token", "token"}, {"name", "channelUserName"}, {"channelId", "channelId"}, {"channelAction", "channelType"}},
       .switchedUser = "userId", .role = roleOfHY,
       .reports = {{Moment::CityEntered, {0}}, {Moment::RoleCreated, {1}}, {Moment::LevelUp, {2}}}},

      {.name = "HuaweiSDK", .channels = {HUAWEI_SDK}, .bridge = "com/tessil/sdk/SDKHuawei",
       .callbacks = {{"HuaweiSDKLoginCallback", On::Login}, {"HuaweiSDKPayCallback", On::Pay}},
       .account = {{"uid", "playerId"}, {"token", "gameAuthSign"}, {"name", "displayName"}, {"expire", "ts"}},
       .login = {{"failed", "登录失败"}, {"logout", ""}},
       .pay = {{"success", ""}, {"failed", "支付失败"}, {"late", "支付超时", "failed"}, {"cancel", "取消支付"}},
       .readPay = readHuaweiPay, .role = roleOfHuawei, .reports = {{Moment::CityEntered, {Value()}}}},

      {.name = "IAppPaySDK", .channels = {ORVIK_IAPPPAY}, .bridge = "com/tessil/sdk/SDKIAppPay",
       .callbacks = {{"IAPPPAY_OnLogin", On::Login}, {"IAPPPAY_OnPay", On::Pay}},
       .account = {{"uid", "uid"}, {"token", "token"}, {"name", "name"}},
       .login = {{"failed", "登录失败,请重试"}, {"cancel", "登录取消"}, {"logout", ""}}, .loginOnce = true,
       .complete = [](Value& order, const Value&) { order.set("Appuserid", text(Player().userId)); }},

      {.name = "JinliSDK", .channels = {JINLI_SDK}, .bridge = "com/tessil/sdk/Sdk",
       .callbacks = {{"JINLISDK_OnLogin", On::Login}, {"JINLISDK_OnPay", On::Pay}},
       .account = {{"uid", "uid"}, {"token", "token"}, {"appId", "apikey"}}},

      {.name = "LenovoSDK", .channels = {LENOVO_SDK}, .bridge = "com/tessil/sdk/Sdk",
       .callbacks = {{"LENOVOSDK_OnLogin", On::Login}, {"LENOVOSDK_OnPay", On::Pay}},
       .account = {{"uid", "uid"}, {"token", "code"}, {"appId", "appid"}}},

      {.name = "MeizuSDK", .channels = {MEIZU_SDK}, .bridge = "com/tessil/sdk/SDKMeizu",
       .callbacks = {{"MeizuOnLoginResult", On::Login}, {"MeizuOnPayResult", On::Pay}},
       .account = {{"uid", "uid"}, {"token", "session"}, {"name", "name"}},
       .login = {{"failed", "登录失败:{errMsg},code={code}"}, {"cancel", "登录取消"}, {"logout", ""}},
       .pay = {{"success", "支付成功"}, {"failed", "支付失败:{errMsg},code={code}"}, {"cancel", "取消支付"}}},

      {.name = "OppoSDK", .channels = {OPPO_SDK}, .bridge = "com/tessil/sdk/SDKOppo",
       .callbacks = {{"OppoLoginToken", On::Token}, {"OppoLoginCallback", On::Login}, {"OppoPayCallback", On::Pay}},
       .loginCall = "login", .payCall = "pay", .reportCall = "reportRoleInfo",
       .account = {{"uid", "ssoid"}, {"token", "token"}},
       .login = {{"loginFailed", "{resultMsg}", "failed"}, {"tokenFaild", "{resultMsg}", "failed"}},
       .pay = {{"success", "{}"}, {"failed", "{resultMsg}"}, {"cancel", "{resultMsg}"}},
       .readLogin = readEvent, .readPay = readEvent, .role = roleOfOppo, .reports = {{Moment::CityEntered, {Value()}}}},

      {.name = "Qihoo360SDK", .channels = {ORVIK_360}, .bridge = "com/tessil/sdk/SDK360",
       .callbacks = {{"QIHOO360_OnLogin", On::Login}, {"QIHOO360_OnPay", On::Pay}, {"QIHOO360_OnSwitchAccount", On::Switch}, {"QIHOO360_OnExit", On::Left}},
       .account = {{"uid", "qihooId"}, {"token", "token"}},
       .login = {{"failed", "登录失败,请重试"}, {"refused", "token错误,请重试", "failed"}, {"cancel", "登录取消"}},
       .pay = {{"success", "支付成功"}, {"failed", "支付失败"}, {"expired", "登录状态过期,请重新登录后充值!", "logout"}, {"cancel", "取消支付"}},
       .readPay = read360Pay, .exchange = exchange360, .complete = complete360, .role = roleOf360,
       .reports = {{Moment::CityEntered, {"enterServer"}}, {Moment::RoleCreated, {"createRole"}}, {Moment::LevelUp, {"levelUp"}}, {Moment::Left, {"exitServer"}}}},

      {.name = "SharePaySDK", .channels = {SHAREPAY_SDK}, .bridge = "com/tessil/sdk/Sdk",
       .callbacks = {{"SHAREPAY_OnLogin", On::Login}, {"SHAREPAY_OnPay", On::Pay}, {"SHAREPAY_OnChangeAccount", On::Switch},
                     {"SHAREPAY_OnLogout", On::Logout}, {"SHAREPAY_OnSessionInvalid", On::Invalid}}},

      garzo({.channels = {GARZO_ANDROID, TW_ANDROID}, .bridge = "com/tessil/sdk/SDKGarzo"}),
      garzo({.channels = {GARZO_IOS, TW_IOS}, .api = "callGarzoApi",
             .loginCall = "login", .payCall = "pay", .reportCall = "sendRoleInfo", .logoutCall = "logout"}),

      {.name = "VivoSDK", .channels = {VIVO_SDK}, .bridge = "com/tessil/sdk/SDKVivo",
       .callbacks = {{"VivoLoginCallback", On::Login}, {"VivoPayCallback", On::Pay}},
       .loginCall = "login", .payCall = "pay", .reportCall = "reportRoleInfo",
       .account = {{"uid", "openid"}, {"token", "authtoken"}, {"name", "name"}},
       .login = {{"failed", "登录失败,请稍后重试"}, {"cancel", "登录取消"}, {"logout", ""}},
       .readLogin = readEvent, .readPay = readVivoPay, .complete = completeVivo, .role = roleOfVivo, .reports = {{Moment::CityEntered, {Value()}}}},

      {.name = "XiaomiSDK", .channels = {XIAOMI_SDK}, .bridge = "com/tessil/sdk/SDKXiaomi",
       .callbacks = {{"XIAOMIOnLogin", On::Login}, {"XIAOMIOnPay", On::Pay}},
       .account = {{"uid", "uid"}, {"token", "session"}}, .complete = completeXiaomi},

      {.name = "DovanSDK", .channels = {DOVAN_SDK}, .bridge = "com/tessil/sdk/Sdk",
       .callbacks = {{"DOVANSDKOnLogin", On::Login}, {"DOVANSDKOnPay", On::Pay}, {"DOVANSDKOnLogout", On::Logout}},
       .account = {{"uid", "uid"}, {"token", "token"}, {"childChannel", "channel"}}, .complete = completeDovan},

      {.name = "YuleSDK", .channels = {YULE_SDK}, .bridge = "com/tessil/sdk/Sdk", .callbacks = {{"SDKYULE_OnLogin", On::Login}, {"SDKYULE_OnPay", On::Pay}}},
  };
  // clang-format on
  return rows;
}

// Gives the first row that lists the channel, so a channel belongs in one row only. TW_IOS, for
// example, finds the Garzo row with `api`, not the one with a bridge.
const Service* serviceOf(const std::string& channel) {
  // The loop variable must stay a reference: the address returned has to be that of the lasting
  // row, not of a copy that ends with the loop.
  for (auto& service : services())
    if (std::find(service.channels.begin(), service.channels.end(), channel) != service.channels.end()) return &service;
  return nullptr;
}
}  // namespace qel::sdk
