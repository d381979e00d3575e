#pragma once
#include "engine/Life.h"
#include "engine/Ref.h"
#include "game/SDK/ChannelSdkAdapter.h"

class Node;

namespace qel::sdk {
/// The publisher's service: signs players in, takes payments, and wants to hear of everything a role does.
class PelmoSDK : public ChannelSdkAdapter {
 public:
  PelmoSDK();
  /// Tells "success" with the login information, or "failed" with a text.
  void login(const Done& done) override;
  /// Tells the service's event, such as "pay_onPaySuccess", with its payload; on iOS "" with the decoded result.
  void pay(const Value& order, const Done& done) override;
  void report(Moment moment) override;
  void cashChanged(int64_t change) override;
  void missionCompleted(int64_t missionId) override;

  /// The result of a login (1) or a payment (2).
  void onResult(int command, const Value& data);
  /// {`expire`, `uId`, `token`} of the last login, empty texts before any.
  Value getLoginInfo() const;
  /// Reports the role on Android: 0 created, 1 entered the game, 2 left, 3 level up, 4 about to pay.
  void submitChannelData(int kind);
  /// Tells the publisher's analytics on Android.
  void analytics(const std::string& method, const Value& data = {});
  /// Reports the end and closes the game through the service.
  void exitGame();
  /// A command of the native side on iOS; the own store's payment is one too.
  static void act(int command, Value fields = Value::table());

 private:
  void take(const std::string& text);
  void takeLogin(const Value& data);
  void askForExit();

  Done login_, pay_;
  Value fields_ = Value::table();  // of a login that arrives piece by piece
  Value result_;                   // of the last successful login
  int64_t savedLevel_ = -1;
  Ref<Node> exitDialog_;
  Life life_;
};
}  // namespace qel::sdk
