#pragma once
#include "engine/Life.h"
#include "game/SDK/ChannelSdkAdapter.h"

namespace qel::sdk {
/// Accounts of the publisher, reached over the web. The last login is kept for the next start; its token in the keyring.
/// A request that isn't answered tells nobody: the form stays open for another try.
class OrvikProtocol : public ChannelSdkAdapter {
 public:
  /// Goes on with the login that was kept.
  void login(const Done& done) override { autoLogin(done); }
  void pay(const Value&, const Done&) override {}  // these channels pay through other services
  /// Forgets the token; the name stays for the form.
  void logout() override { resetAccountData(); }

  /// Makes an account and logs in with it.
  void registerAccount(const std::string& username, const std::string& password, const Done& done);
  void login(const std::string& username, const std::string& password, const Done& done);
  /// Tells "success" with the kept record, or "autologin_failed".
  void autoLogin(const Done& done);

  void saveAccountData(const Value& record);
  /// The kept record {`uid`, `token`, `name`, `channelId`}, or nothing.
  Value loadAccountData();
  void resetAccountData();
  /// The name of the account last saved or loaded.
  const std::string& getLatestAccountName() const { return latestAccountName_; }

 private:
  void ask(const Value& request, std::function<void(bool ok, const Value& reply)> taken);

  std::string latestAccountName_;
  Life life_;
};
}  // namespace qel::sdk
