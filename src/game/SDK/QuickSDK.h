#pragma once
#include "engine/Life.h"
#include "game/SDK/ChannelSdkAdapter.h"

namespace qel::sdk {
/// The aggregator whose callers get its own event names, such as "login_onSuccess" and "pay_onCancel", each once.
class QuickSDK : public ChannelSdkAdapter {
 public:
  QuickSDK();
  void login(const Done& done) override;
  void pay(const Value& order, const Done& done) override;
  void logout() override;
  void report(Moment moment) override;

  /// Reports the role, if the server has told of it.
  void setGameRoleInfo(bool created = false);
  /// Asks for the number of the store behind the aggregator.
  void getChannelType(std::function<void(const std::string&)> callback);

 private:
  void take(const std::string& text);
  void takeLogin(const std::string& event, const Value& payload);
  void switchAccount(const Value& payload);

  Done login_, pay_;
  std::function<void(const std::string&)> channelType_;
  Life life_;
};
}  // namespace qel::sdk
