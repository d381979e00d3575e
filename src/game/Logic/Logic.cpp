/*
 * Runs the login of a session and watches over it frame by frame. reqLogin sends "Login",
 * takeLogin reads the reply and asks for the user, and that reply leads to onLoginSuccess;
 * refusals, empty replies and timeouts meet in endLogin. Both requests go through askForLogin,
 * which keeps the one that is open in loginSignal_, and update measures its waiting time. The
 * constructor also hooks the controller up to the data layer, the clock and the sound settings.
 */
#include "game/Logic/Logic.h"

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Http.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/Hooks.h"
#include "game/Logic/BootHooks.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Login.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

using namespace qel::APP_CHANNEL;

namespace {
constexpr char kLoginFailed[] = "登录失败,请重试!";
constexpr double kLoginTimeout = 10;        // seconds without an answer on a link that stands; twice that for who was in the game
constexpr int64_t kRefreshPeriod = 120000;  // milliseconds

bool isChannel(std::initializer_list<std::string> channels) { return std::find(channels.begin(), channels.end(), ::APP_CHANNEL) != channels.end(); }

bool isLinked() { return qel::connection && qel::connection->state() == CSockConnection::state_working; }

int deviceType() {
  switch (Device::platform()) {
    case Device::Platform::Mac:
    case Device::Platform::IOS: return 2;
    case Device::Platform::Android: return 1;
    default: return 0;
  }
}
}  // namespace

// The hooks and the session pointer hold this object by address, so the destructor has to take
// them back.
CLogic::CLogic() {
  qel::session = this;
  data::hooks::itemsGained = [this](const std::string& tipsType, const Value& list) {
    // While a screen holds such tips back, the gains are kept for it instead of being shown.
    if (getBanItemSysTips()) setItemListCache({{"TipsType", tipsType}, {"list", list}});
    else qel::hooks::showGained(tipsType, list);
  };
  data::hooks::levelSeen = [](int64_t usrLv) { Login::inst().saveUsrLvOfLateAcount(usrLv); };
  followClock();
  qel::updater->always(*this);
  initSoundLoader();
  startAnalyticsSdk();
}

CLogic::~CLogic() {
  // A new controller may be made before the old one is destroyed. Clearing the hooks then would
  // cut off the new one.
  if (qel::session != this) return;  // the hooks are a newer one's
  qel::session = nullptr;
  // Empty functions rather than none, so that a later call still finds something to call.
  data::hooks::itemsGained = [](auto&, auto&) {};
  data::hooks::levelSeen = [](auto) {};
}

/// Has each refresh of the base information set the clock; due whenever that record is a new one.
void CLogic::followClock() {
  qel::KingData->BaseInfoData->connect(10022, [] {
    if (const auto now = qel::KingData->BaseInfoData->curTime; now > 0) qel::Tools->setServerTime(now);
  }, signals_);
}

void CLogic::update(int, int64_t nowMs) {
  const auto info = qel::KingData->BaseInfoData;
  if (info->endTime.given() && info->endTime <= nowMs) {
    // Moved on by two minutes before asking, so that the following frames don't ask again while
    // the reply is on its way.
    info->endTime += kRefreshPeriod;
    getRefreshData(false);
  }
  if (!loginSignal_) return;
  // Time without a link doesn't count: the wait starts anew in each such frame. Only 10 seconds in
  // a row on a working link, or 20 on the loading scene under all others, end the login.
  if (!isLinked()) loginSince_ = steadySeconds();
  else if (steadySeconds() - loginSince_ > kLoginTimeout * (onRootLoading() ? 2 : 1)) {
    qel::connection->close();
    endLogin(kLoginFailed);
  }
}

void CLogic::initSoundLoader() {
  auto& stored = storage();
  // The first start switches music and effects on and stores that. Later starts only mute what the
  // player has switched off.
  if (!stored.flag("isAudioInit")) {
    for (auto key : {"IsBgm", "IsSound", "isAudioInit"}) stored.set(key, true);
    stored.flush();
  } else if (qel::soundLoader) {
    if (!stored.flag("IsBgm")) qel::soundLoader->mute(SoundService::background, true);
    if (!stored.flag("IsSound")) qel::soundLoader->mute(SoundService::effect, true);
  }
}

const std::string& CLogic::getBundleId() { return G_PLAT_BUNDLEID; }

// The address must already have a query, as the additions begin with "&". The first channel always
// gets `channelAction`, even an empty one; the other two get it only if the account has one. The
// rest get the address unchanged.
std::string CLogic::tryLoadChannelData(const std::string& url) const {
  const bool pelmo = isChannel({PELMO_ANDROID});
  if (!pelmo && !isChannel({QUICKSDK, ORVIK_QUICK_SDK})) return url;
  const auto id = "&channelId=" + Http::encode(accountInfo_["channelId"].toText());
  const auto& action = accountInfo_["channelAction"];
  return url + id + (pelmo || !action.isNothing() ? "&channelAction=" + Http::encode(action.toText()) : "");
}

// Reads account_, which reqLogin has to set first.
Value CLogic::loginBody() const {
  const auto version = storage().text(LOCAL_VERSION_KEY), package = qel::hooks::androidPackageName();
  const auto& child = account_["childChannel"];
  return {
      {"aid", account_["uId"]},
      {"token", account_["token"]},
      {"extInfo", account_[isChannel({PELMO, PELMO_TEST, PELMO_ANDROID}) ? "extInfo" : "expire"]},
      {"channelType", ::APP_CHANNEL},
      {"channelAction", account_["channelAction"]},
      {"serverId", serverId_},
      {"serverName", serverName_},
      {"appId", account_["appId"]},
      {"channelId", account_["channelId"]},
      {"dType", deviceType()},
      {"app_ver", APP_VERSION},
      {"res_ver", version.empty() ? RES_VERSION : version},
      {"clientName", !G_PLAT_BUNDLEID.empty() ? Value(G_PLAT_BUNDLEID)
                     : !child.isNothing()     ? child
                     : package.empty()        ? "androidPackageName"
                                              : package},
      {"payToken", account_["payToken"]}};
}

void CLogic::reqLogin(const Value& server) {
  // Without a server this is a new login on the same one, and what is known of the session stays.
  if (!server.isNothing()) {
    // What is left from before may be another player's.
    setOldFightPower({});
    // Resets just the part inherited from ServerNotices; the other members keep their values.
    static_cast<ServerNotices&>(*this) = {};
    if (qel::bootHooks) qel::bootHooks->posts.forget();
    serverId_ = server["id"].toText();
    serverName_ = server["name"].toText();
    serverIP_ = server["ip"].toText();
    serverData_ = {{"serverId", serverId_}, {"serverName", serverName_}};
  }
  qel::dataCenter->cache().update("my_gameserver", {{"id", serverId_}, {"name", serverName_}});  // a reconnect has emptied the cache
  // A channel's login result is used again for each login; without one the saved account gives the
  // token.
  account_ = accountInfo_.isNothing() ? Login::inst().takeToken() : accountInfo_;
  if (account_.isNothing()) return endLogin(kLoginFailed);
  askForLogin("Login", loginBody(), [this](const Value& reply) { takeLogin(reply); });
}

/// Sends a request of the login in place of one still open. Whatever goes wrong with it ends the login.
void CLogic::askForLogin(const std::string& name, const Value& body, std::function<void(const Value& reply)> taken) {
  // At most one login request is open, so a late reply to the former can't be taken for one to the
  // new.
  qel::messageManager->cancelHandler(loginSignal_);
  loginSince_ = steadySeconds();
  const auto answered = life_.guard([=, this](const CSockMessage& reply) {
    // Cleared before the reply is handled, because `taken` may send the next request and store its
    // signal here. Clearing it afterwards would lose that one, and update would no longer watch
    // it.
    loginSignal_ = 0;
    reply.body.size() == 0 ? endLogin(kLoginFailed) : taken(reply.body);
  });
  const auto refused = life_.guard([this](const CSockMessage& reply) {
    const auto error = qel::messageManager->takeError(reply);
    // Passed on as already told, so the text is repeated only if the scene changes.
    endLogin(error ? error->message : kLoginFailed, true);
  });
  loginSignal_ = qel::messageManager->sendProtocol(name, body, MessageHandler(answered, refused));
}

void CLogic::takeLogin(const Value& reply) {
  if (!reply.has("userId")) return endLogin(kLoginFailed);
  if (const auto now = reply["curT"].num(); now > 0) qel::Tools->setServerTime(now);
  qel::SKIP_FRESH = reply["guideStepOpen"].num() == 1 || qel::CLIENT_NO_FRESH_GUIDE;
  // A user id of -1 stands for an account without a role. The port and the account id below are
  // taken in both cases.
  reply["userId"].num() == -1 ? onLoginFailed(reply) : reqGetUser();
  const auto info = qel::KingData->BaseInfoData;
  if (reply.has("httpPort")) info->httpPort = reply["httpPort"].num();
  if (reply.has("aid")) info->aid = reply["aid"].text();
}

void CLogic::reqGetUser() {
  askForLogin("GetUser", {}, [this](auto&) { onLoginSuccess(); });
}

void CLogic::onLoginFailed(const Value& reply) {
  qel::eventManager->sendEvent("LoginFailed", reply);
  // The loading scene can't go on without a role, so there the login ends and leads back to the
  // login scene.
  if (onRootLoading()) endLogin("重新连接，登录失败！");
}

/// The login has come to nothing: the start button is free again, and a player who was in the game gets to the login screen.
void CLogic::endLogin(const std::string& text, bool told) {
  // Setting the signal to 0 also stops the timeout in update. When a reply has already cleared it,
  // there is nothing left to cancel.
  qel::messageManager->cancelHandler(std::exchange(loginSignal_, 0));
  qel::eventManager->sendEvent("reStartSelect");
  // An open dialog that ends the session keeps the player where he is, since it decides the way
  // out.
  const bool leaves = onRootLoading() && !isOpen(notice_);
  // The scene changes before the text is shown, or the toast would vanish with the old scene.
  if (leaves) loginSceneToLoginLayer();
  if (leaves || !told) qel::Tools->delayTips(text);  // a toast shown before has gone with its scene
}

// Reached from the reply to "GetUser" and from the role creation. The event goes out first, so its
// listeners run before the level is reported and stored with the account.
void CLogic::onLoginSuccess() {
  qel::eventManager->sendEvent("LoginSuccess");
  isOtherDeviceRepeatLogin_ = false;
  const auto usrLv = qel::KingData->BaseInfoData->usrLv.value();
  reportLevel(usrLv);
  Login::inst().saveUsrLvOfLateAcount(usrLv);
  trySendInfoOrvikOpen();
  trySetOurIosInfo();
  doPushInit();
}
