#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Life.h"
#include "game/Logic/SavedAccount.h"

/// The account service: makes accounts, exchanges credentials for a token and keeps the accounts used on this device.
/// `done` gets true and the result, or false and a text for the player. Without a network it isn't called: a toast tells.
/// A token record is a table {`uId`, `token`, `expire`, `account`, `passwd`}.
class Login {
 public:
  using Done = std::function<void(bool ok, const Value& result)>;

  /// The one service of the program.
  static Login& inst();
  Login();

  /// The address of "fastRegister", "login" or "register" on the server of this channel.
  static std::string url(const std::string& name);

  /// Makes an account with a generated name and password: {`accName`, `passwd`}.
  void fastRegister(Done done);
  void register_(const std::string& accName, const std::string& passwd, Done done);

  // These save the account and give its token record.
  void loginWithAccount(const std::string& accName, const std::string& passwd, Done done);
  void loginWithPelmo(Done done);
  void loginWithWeixin(Done done);
  void loginWithQQ(Done done);
  /// The second half of such a login, with what the publisher's or the bridge's sign-in gave.
  void requestPelmoLogin(const Value& result, Done done);
  void requestWeixinLogin(const std::string& openid, const std::string& accessToken, Done done);
  void requestQQLogin(const std::string& openid, const std::string& accessToken, const Value& expire, Done done);
  /// Gives the service's data {`uId`, `token`, `expire`, `ext`} and saves nothing.
  void loginWithUCSDK(const std::string& sid, const Value& gameId, Done done);
  /// Saves a record without asking the service.
  void setTokenForTest(const Value& token) { saved_.set(token); }

  // The saved accounts. Each look-up of one counts as a use.
  /// The token record of the account used last, or nothing.
  Value takeToken();
  /// Its whole entry {`token`, `ms`, `usrLv`}, or nothing.
  Value takeOneAccount();
  /// Its name, or "".
  std::string takeLatestAccount() const;
  /// All names, most recently used first.
  std::vector<std::string> takeSavedAccount() const { return saved_.accounts(); }
  void saveUsrLvOfLateAcount(const Value& usrLv);
  void changeAccount(const std::string& account, const Done& done = {});

  /// What logins tell of the device and the program.
  Value getDeviceInfo() const;
  static Value getAppInfo() { return {{"platform", ""}, {"version", ""}}; }

 private:
  using Reply = std::function<void(const Value& data)>;
  /// Asks the service; `done` hears of every failure, `taken` of the data. First of all `ended` is called, however it ended.
  void ask(const std::string& name, const Value& body, const std::string& failure, const Done& done, Reply taken, std::function<void()> ended = [] {});
  void askForAccount(const std::string& name, const Value& body, const Done& done);
  void login(const std::string& type, const Value& credentials, const Done& done, Reply taken);
  /// Logs in and saves the account under that name.
  void loginAndSave(const std::string& type, const Value& credentials, const std::string& account, const std::string& passwd, const Done& done);

  SavedAccount saved_;
  std::string ip_;
  Life life_;
};
