/*
 * Connects the game to the publisher's native service in both directions. Answers arrive either as
 * named text events or as a command number with JSON; logins from both routes meet in onResult,
 * which checks them and passes good ones to takeLogin. Payment events go to the stored payment
 * callback. Role reports take one path on Android and another, made of numbered commands, on the
 * publisher's other channels.
 */
#include "game/SDK/PelmoSDK.h"

#include "BuildConfig.h"
#include "engine/Director.h"
#include "engine/Json.h"
#include "engine/Native.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/SDK/Event.h"
#include "game/SDK/Player.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Start/CSelectServerLayer.h"

namespace qel::sdk {
namespace {
constexpr char kBridge[] = "com/tessil/sdk/KDSDKAccess";

bool onAndroid() { return ::APP_CHANNEL == qel::APP_CHANNEL::PELMO_ANDROID; }
}  // namespace

PelmoSDK::PelmoSDK() {
  Native::onText("KDSDK_onEvent", life_.guard([this](const std::string& text) { take(text); }));
  Native::on("GPelmoSdkOnResult", life_.guard([this](const Native::Args& args) {
    if (args.size() < 2) return;
    // Arguments are decoded at once, but the result is handled later by the updater, outside the
    // native call.
    updater->once(life_.guard([this, command = int(Value(args[0]).num()), data = fromJson(args[1])] { onResult(command, data); }), 1);
  }));
}

void PelmoSDK::login(const Done& done) {
  // Kept until a result arrives, then moved out, so one login is answered once. A second call
  // before that replaces the first callback.
  login_ = done;
  if (Tools->isIOSPlat()) act(1);
  else Native::call(kBridge, "login");
}

void PelmoSDK::pay(const Value& order, const Done& done) {
  pay_ = done;
  if (onAndroid()) Native::call(kBridge, "pay", {toJson(order)});
  else if (Tools->isIOSPlat()) act(3, order);
}

void PelmoSDK::act(int command, Value fields) {
  // The native side gets the command twice, as the first argument in text form and as a number
  // within the JSON.
  fields.set("actionCmd", command);
  Native::call("", "gDoPelmoSdkAction", {std::to_string(command), toJson(fields)});
}

void PelmoSDK::onResult(int command, const Value& data) {
  // A result without a numeric `errorCode` counts as failed; only an explicit 0 is good.
  const bool good = data["errorCode"].isNumber() && data["errorCode"].num() == 0;
  if (command == 1 && good) takeLogin(data);
  else if (command == 1) {
    if (const Done done = std::exchange(login_, {})) done("failed", "登录失败，请稍后重试!");
  } else if (const Done done = pay_; command == 2 && done) done("", data);
}

void PelmoSDK::takeLogin(const Value& data) {
  // The account goes to Logic before the scene is checked, so it is already the new one when
  // doLogout runs for a switched account.
  Logic->setAccountInfo({{"uId", data["userId"]},
                         {"token", data["token"]},
                         {"channelAction", data["channelAction"]},
                         {"extInfo", data["extInfo"]},
                         {"channelId", data["channelId"]}});
  if (!onAndroid()) Logic->setLoginType(LoginType::PELMO);
  result_ = data;
  if (scenes->getCurRunningSceneId() != SceneId::Login) return Logic->doLogout(true);  // the player has switched his account
  // The service can also sign a player in without being asked. Then no callback waits and the
  // server selection is opened from here.
  if (const Done done = std::exchange(login_, {})) done("success", getLoginInfo());
  else Director::get().running()->add(make<ui::CSelectServerLayer>(getLoginInfo()));
}

Value PelmoSDK::getLoginInfo() const { return {{"expire", ""}, {"uId", result_["userId"].toText()}, {"token", result_["token"].toText()}}; }

void PelmoSDK::take(const std::string& text) {
  const Event event(text);
  const std::string& name = event.name;
  if (name == "action_setLogOut" || name == "action_setLogIn" || name == "logout_onLogoutFail" || name == "logout_onLogoutSuccessAndDoReleaseUser")
    Logic->doLogout();
  else if (name == "login_onLoginFailed") onResult(1, {{"errorCode", -1}});
  else if (name == "login_onLoginSuccess") {
    Value data = fromJson(event.payload);
    // A payload that doesn't decode to a table gets -1 and so takes the path of a failed login.
    data.set("errorCode", data.isTable() ? 0 : -1);
    onResult(1, data);
  } else if (name == "login_userId" || name == "login_token" || name == "login_channelId" || name == "login_channelAction")
    fields_.set(name.substr(6), event.payload);
  else if (name == "login_extInfo") {  // the last piece
    fields_.set("extInfo", event.payload);
    fields_.set("errorCode", 0);
    // Needs the other pieces to have arrived: each was put into `fields_` under its name without
    // "login_", so "login_userId" fills `userId`, which takeLogin reads.
    onResult(1, fields_);
  } else if (name == "logout_onLogoutSuccessAndDoExitApp") {
    // Sends the same two reports as exitGame, but doesn't ask the service to close the game.
    submitChannelData(2);
    analytics("GSGameExit");
  } else if (name == "exit_onExit" || name == "exit_onExceptionExit") exitGame();
  else if (name == "exit_onShowExit") askForExit();
  else if (name == "pay_onPayFail" || name == "pay_onPayCancel" || name == "pay_onPaySuccess") {
    // Works on a copy, as the callback may start another payment and thereby replace `pay_` while
    // it runs. Only a success carries the payload; the other two events come with an empty text.
    if (const Done done = pay_) done(name, name == "pay_onPaySuccess" ? event.payload : "");
  }
}

void PelmoSDK::askForExit() {
  // A second request while the question is open takes it away again instead of stacking another.
  // The reference is cleared first, so the next request opens a new dialog.
  if (exitDialog_) return std::exchange(exitDialog_, {})->remove();
  exitDialog_ = ui::CConfirmDialog::create({.text = "确认退出游戏?", .callback = life_.guard([this](bool yes) {
    // Cleared on "no" as well, or the next request would try to remove a dialog that has been
    // answered.
    exitDialog_ = {};
    if (yes) exitGame();
  })});
}

void PelmoSDK::exitGame() {
  submitChannelData(2);
  analytics("GSGameExit");
  // The reports are sent before the native call that ends the game. The callback captures nothing
  // and so doesn't depend on this object.
  hooks::busyTryCreate(0, 2, [] {
    Native::call(kBridge, "exitGame");
    hooks::busyDismiss();
  });
}

void PelmoSDK::submitChannelData(int kind) {
  // Must stand before `me`, whose constructor reads data that doesn't exist until the server has
  // told of the player.
  if (!Player::known()) return;
  const Player me;
  // Reports each new level once: the first level 12 is stored and sent, a second 12 stops here.
  // Other kinds leave `savedLevel_` alone, because the exchange runs for kind 3 only.
  if (kind == 3 && std::exchange(savedLevel_, me.usrLv) == me.usrLv) return;
  Native::call(
      kBridge, "submitChannelData",
      {std::to_string(kind),
       toJson({{"role_id", std::to_string(me.userId)},
               {"role_name", me.userName},
               {"role_level", std::to_string(me.usrLv)},
               {"zone_id", me.serverIdOr("0")},
               {"zone_name", me.serverNameOr("无")},
               {"balance", std::to_string(me.cash)},
               {"party_name", me.guildOr("无")},
               {"vip", std::to_string(me.vipLv)},
               {"create_time", std::to_string(me.created)}})});
}

void PelmoSDK::analytics(const std::string& method, const Value& data) {
  if (!onAndroid()) return;
  // Without data the method is called with no argument at all, not with an empty JSON text.
  if (data.isNothing()) Native::call(kBridge, method);
  else Native::call(kBridge, method, {toJson(data)});
}

void PelmoSDK::report(Moment moment) {
  // Read before any check, so the player's data must be loaded whatever the moment is.
  const Player me;
  const std::string aid = KingData->BaseInfoData->aid, level = std::to_string(me.usrLv);
  if (onAndroid()) switch (moment) {
      case Moment::CityEntered:
        // The analytics fields are copies from the moment of entering, while submitChannelData
        // reads the player afresh when the delay is over.
        updater->once(life_.guard([=, this] {
          submitChannelData(1);
          analytics("GSUserLogin",
                    {{"AccountId", aid},
                     {"ServerId", me.serverIdOr("0")},
                     {"ServerName", me.serverNameOr("无")},
                     {"Level", level},
                     {"Role", me.userName},
                     {"Vip", std::to_string(me.vipLv)}});
        }),
                      10);
        return;
      case Moment::RoleCreated:
        // A new role is reported as created and then as entered.
        submitChannelData(0);
        submitChannelData(1);
        return analytics("GSCreateUser", {{"Role", me.userName}, {"AccountId", aid}, {"ServerId", me.serverIdOr("0")}, {"ServerName", me.serverNameOr("无")}});
      case Moment::LevelUp: submitChannelData(3); return analytics("GSLevelUp", {{"Level", level}});
      case Moment::Left: return;
    }
  // Android has returned from the switch by now; what follows is for the publisher's channels
  // elsewhere.
  if (!Tools->isPelmoChannel()) return;
  if (moment == Moment::RoleCreated) {
    // `roleId` takes the role's name here, while the numeric user id goes out as `accountId` with
    // the next command.
    act(101, {{"serverId", me.serverIdOr("0")}, {"accountId", aid}, {"roleId", me.userName}});
    act(10001, {{"accountId", std::to_string(me.userId)}});
  }
  if (moment == Moment::LevelUp) act(105, {{"level", me.usrLv}, {"roleId", me.userName}});
}

void PelmoSDK::cashChanged(int64_t change) {
  const Player me;
  // Called without a check because analytics does nothing off Android by itself.
  analytics("GSMoneyChanged", {{"Currency", "CNY"}, {"GoodsName", "道具"}, {"Amount", change}, {"Level", me.usrLv}});
  if (Tools->isPelmoChannel()) act(103, {{"level", me.usrLv}, {"roleId", me.userName}, {"num", change}});
}

void PelmoSDK::missionCompleted(int64_t missionId) {
  const Row mission = Tools->takeConfig("config/Data/main/Mission", missionId);
  // A mission missing from the configuration is not reported at all.
  if (!mission) return;
  const Player me;
  analytics("GSStageClear", {{"Source", mission["missionName"]}});
  if (Tools->isPelmoChannel())
    act(104, {{"questId", mission["missionCompleteDesc1"]}, {"questType", mission["missionType"]}, {"level", me.usrLv}, {"roleId", me.userName}});
}
}  // namespace qel::sdk
