#include "game/SDK/UCSDK.h"

#include "engine/Json.h"
#include "engine/Native.h"
#include "engine/Settings.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/SDK/Event.h"
#include "game/SDK/Player.h"
#include "game/Tools/TextTools.h"

namespace qel::sdk {
namespace {
constexpr char kBridge[] = "com/tessil/sdk/SDKUC";

/// Codes count only as the numbers of JSON results; in a map all values are texts.
bool hasCode(const Value& result, int64_t code) { return result["code"].isNumber() && result["code"].num() == code; }
}  // namespace

UCSDK::UCSDK() : gameId_(Settings::text("uc.game")) {
  for (auto [name, what] : {std::pair("UCSDK_OnLogin", "login"), {"UCSDK_OnPay", "pay"}, {"UCSDK_OnLogout", "logout"}})
    Native::onText(name, life_.guard([this, what = what](const std::string& text) { take(what, TextTools::parseJavaMap(text)); }));
  Native::onText("UCSDK_Callback", life_.guard([this](const std::string& text) {
    const Event event(text);
    take(event.name, fromJson(event.payload));
  }));
}

void UCSDK::login(const Done& done) {
  login_ = done;
  Native::call(kBridge, "callLogin");
}

void UCSDK::pay(const Value& order, const Done& done) {
  pay_ = done;
  Native::call(kBridge, "callPay", {toJson(order)});
}

void UCSDK::report(Moment moment) {
  if (moment == Moment::CityEntered || moment == Moment::LevelUp) reportRoleInfo();
}

void UCSDK::reportRoleInfo() {
  if (!Player::known()) return;
  const Player me;
  Native::call(
      kBridge, "callSubmitRoleInfo",
      {toJson({{"roleId", std::to_string(me.userId)},
               {"roleName", me.userName},
               {"roleLevel", std::to_string(me.usrLv)},
               {"zoneId", me.server["id"].isNothing() ? Value(-1) : me.server["id"]},
               {"zoneName", me.serverNameOr("不存在")},
               {"createTime", me.created},
               {"roleCTime", me.created}})});
}

void UCSDK::take(const std::string& what, const Value& result) {
  if (what == "login") takeLogin(result);
  if (what == "logout" && (result["evt"].text() == "success" || hasCode(result, 0))) Logic->doLogout();
  if (const Done done = pay_; what == "pay" && done && (result["evt"].text() == "uiexit" || hasCode(result, -500))) done("pay_exit", "");
}

void UCSDK::takeLogin(const Value& result) {
  const Done done = login_;
  if (!done || hasCode(result, -600)) return;
  if (result["evt"].text() == "cancel") return done("cancel", "登录取消");
  if (result["evt"].text() != "success" && !hasCode(result, 0)) return done("failed1", "登录失败,请重试");
  if (result["gameId"].truthy()) gameId_ = result["gameId"].toText();
  const std::string sid = (result["sid"].truthy() ? result["sid"] : result["data"]).toText();
  Login::inst().loginWithUCSDK(sid, gameId_, life_.guard([this, done](bool ok, const Value& data) {
    if (!ok || !data.isTable()) return done("failed1", "登录失败");
    ucAccountId_ = data["ext"].toText();
    done("success", {{"name", ""}, {"uid", data["uId"].toText()}, {"token", data["token"]}, {"expire", data["expire"]}});
  }));
}
}  // namespace qel::sdk
