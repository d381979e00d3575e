#pragma once
#include "engine/Life.h"
#include "game/SDK/ChannelSdkAdapter.h"

namespace qel::sdk {
/// The game centre whose logins the game's own account service checks. A login that fails tells "failed1"; a payment only
/// tells "pay_exit", once its window is closed.
class UCSDK : public ChannelSdkAdapter {
 public:
  UCSDK();
  void login(const Done& done) override;
  void pay(const Value& order, const Done& done) override;
  void report(Moment moment) override;

  /// Reports the role, if the server has told of it.
  void reportRoleInfo();
  /// The centre's own id of the account, as the account service gave it.
  const std::string& getAccountId() const { return ucAccountId_; }

 private:
  void take(const std::string& what, const Value& result);
  void takeLogin(const Value& result);

  Done login_, pay_;
  std::string gameId_, ucAccountId_;
  Life life_;
};
}  // namespace qel::sdk
