#pragma once
#include <vector>

#include "engine/Life.h"
#include "game/SDK/ChannelSdkAdapter.h"
#include "game/Tools/Updater.h"

namespace qel::sdk {
/// The service through which players sign in with WeChat or QQ and pay with its currency. It may leave a call unanswered.
class YSDKLoginPay : public ChannelSdkAdapter {
 public:
  YSDKLoginPay();
  /// Goes on with the login the service still has.
  void login(const Done& done) override { tryGetLoginInfo(done); }
  /// Tells "success" too when no answer comes: the server knows what was bought.
  void pay(const Value& order, const Done& done) override;
  void logout() override { logoutYSDK(); }
  /// Has the server credit what was paid in an earlier run, once the main city stands.
  void report(Moment moment) override;

  /// Signs in with "QQ" or "WX".
  void loginYSDK(const std::string& platform, const Done& done);
  void tryGetLoginInfo(const Done& done);
  /// The current login as the service tells of it; `flagStr` is "Succ" if there is one.
  void getLoginInfo(std::function<void(const Value& info)> callback);
  void logoutYSDK();
  /// What a flag of the service means for the player.
  static std::string takeErrMsg(const std::string& flag);
  /// Asks the player to log in again.
  void askForLogin();

 private:
  void takeNotice(const std::string& text);
  void takePay(const std::string& text);

  Done login_, pay_;
  Ticker loginTimer_, payTimer_;
  std::vector<std::function<void(const Value&)>> waiting_;  // for the login information
  Life life_;
};
}  // namespace qel::sdk
