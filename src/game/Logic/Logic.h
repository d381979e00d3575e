#pragma once
#include <functional>

#include "engine/Life.h"
#include "game/Logic/BarrageFeed.h"
#include "game/Logic/BattleEntry.h"
#include "game/Logic/CGConfig.h"
#include "game/Logic/ParameterBoard.h"
#include "game/Logic/ServerNotices.h"
#include "game/Net/Session.h"
#include "game/Tools/Signal.h"

/// The session controller, one for the whole run: logs the player in and keeps him there. What it offers besides stands in
/// its base classes: the server's notices, ways into battles, the board on which screens leave parameters, the barrage.
class CLogic : public Session, public Updating, public ServerNotices, public BattleEntry, public ParameterBoard, public BarrageFeed {
 public:
  CLogic();
  ~CLogic();

  // Who plays, and where
  /// The result of a channel's login: `uId`, `token`, `userName`, `expire`, `channelId`, `channelAction`, `childChannel`, `appId`,
  /// `payToken`, `productCode`, `extInfo`, `sdk`, each if there is one. Without it the saved account used last plays.
  void setAccountInfo(const Value& account) { accountInfo_ = account; }
  const Value& getAccountInfo() const { return accountInfo_; }
  std::string getAccountId() const { return accountInfo_["uId"].toText(); }
  /// The chosen game server {`serverId`, `serverName`}.
  void setServerData(const Value& data) { serverData_ = data; }
  const Value& getServerData() const { return serverData_; }
  const std::string& getServerIP() const { return serverIP_; }
  void setLoginType(int type) { loginType_ = type; }
  static const std::string& getBundleId();
  /// The address with what the channel adds to its query.
  std::string tryLoadChannelData(const std::string& url) const;

  // Login. It ends in one of the events "LoginSuccess", "LoginFailed" (with the reply: the account has no role) and
  // "reStartSelect" (refused, unreadable or unanswered: the player may try again). A login from the loading scene that fails
  // leads to the login scene by itself.
  /// Logs in on an entry {`id`, `name`, `ip`} of the server list, or again on the same server.
  void reqLogin(const Value& server = {});
  void reqGetUser();
  /// Ends a login; the role creation calls it too, once there is a role.
  void onLoginSuccess();
  void onLoginFailed(const Value& reply);
  /// Logs in again over whatever connection there is.
  void reconnect() { reqLogin(); }

  // Reports to the device and to publishers
  void doPushInit();
  void trySetOurIosInfo();
  void trySendInfoOrvikOpen();
  void tryReportOrvikRigister();
  /// 0 role created, 1 entered the game, 2 left, 3 level up, 4 about to pay.
  void pelmo_submitChannelData(int kind);
  void startAnalyticsSdk();
  void initSoundLoader();

  // Errors and lost links
  void doError(const CSockMessage& reply) override;
  /// Decides 40 frames from now how to go on; calls until then change nothing. From the game the way leads to the loading scene
  /// under all others, which connects and logs in again (`ToLoadingType::RECONNECT`), then to the city; if that fails, to the login.
  void doReconnectLogic() override;
  /// The device's network has changed.
  void doConnectionChange();
  /// True while such a change waits to be acted on.
  bool isConnectionChange() const { return bool(connectionChange_); }
  void doApplicationDidEnterBackground();
  void doApplicationWillEnterForeground();

  // Ways out
  /// Makes the player's state anew and forgets the session; account and server stay.
  void clearCashData();
  /// To the login screen, or to the choice of a server if the publisher has switched the account.
  void doLogout(bool switchedByPublisher = false);
  /// Opens the login scene anew, on its login layer.
  void loginSceneToLoginLayer();

  // What the next loading scene and the next login scene do
  /// A member of `qel::ToLoadingType`, 0 for an ordinary change of scenes.
  void setToLoadingType(int type) {
    toLoadingType_ = type;
    if (type) rootTask_ = type;
  }
  int getToLoadingType() const { return toLoadingType_; }
  /// Takes the mark off: the loading scene that enters calls this, so that none that leaves can lose it.
  int takeToLoadingType() { return std::exchange(toLoadingType_, 0); }
  void setToLoadingFromSceneId(int id) { fromSceneId_ = id; }
  int getToLoadingFromSceneId() const { return fromSceneId_; }
  /// A member of `qel::EnterLoginSceneType`.
  void setEnterLoginSceneType(int type) { enterLoginSceneType_ = type; }
  int getEnterLoginSceneType() const { return enterLoginSceneType_; }
  /// The login result of an account switch, to be replayed by the next login screen, which takes it.
  void putQSDKSwitchAccount(const Value& payload) { qsdkSwitchAccount_ = payload; }
  Value takeQSDKSwitchAccount() { return std::exchange(qsdkSwitchAccount_, {}); }

  CGConfig cgConfig;

  /// Tells the usage analytics which level he has.
  void reportLevel(const Value& usrLv);

  /// Asks for fresh data when it is due.
  void update(int frame, int64_t nowMs) override;

 private:
  void followClock();
  Value loginBody() const;
  void askForLogin(const std::string& name, const Value& body, std::function<void(const Value& reply)> taken);
  void takeLogin(const Value& reply);
  void endLogin(const std::string& text, bool told = false);
  void reportDevice(const std::string& action, const Value& times);

  void decide();
  void goToLogin();
  void askForNetwork();
  bool onRootLoading() const;
  static bool isOpen(const Ref<Node>& dialog);

  Value accountInfo_, account_, serverData_ = Value::table();
  std::string serverId_, serverName_, serverIP_;
  int loginType_ = 0;
  bool analyticsStarted_ = false;
  uint32_t loginSignal_ = 0;  // the login's request that waits for its reply
  double loginSince_ = 0;

  bool isOtherDeviceRepeatLogin_ = false;
  int reconnectConfirmTime_ = 0;
  int rootTask_ = 0;             // what the loading scene under all others was last told to do
  bool networkChanged_ = false;  // the pending decision is due to a change of network
  Ticker decision_, connectionChange_;
  Ref<Node> notice_, networkQuestion_;  // dialogs: one that ends the session, one that asks for a network
  int64_t backgroundSince_ = 0;
  int toLoadingType_ = 0, fromSceneId_ = 0, enterLoginSceneType_ = 0;
  Value qsdkSwitchAccount_;
  SigPairs signals_;
  Life life_;
};

namespace qel {
inline std::shared_ptr<CLogic> Logic;
/// True if new players skip the guide: the server says so, or this build.
inline bool SKIP_FRESH = false, CLIENT_NO_FRESH_GUIDE = false;
}  // namespace qel
