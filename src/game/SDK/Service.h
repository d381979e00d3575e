#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "game/SDK/ChannelSdkAdapter.h"
#include "game/Tools/TextTools.h"

namespace qel::sdk {
/// What a callback function of the native side means.
enum class On {
  Login,    // the login's result
  Pay,      // the payment's result
  Token,    // the token of the login whose result follows
  Switch,   // the player has changed his account in the service's own window
  Logout,   // a logout's result
  Invalid,  // the session has ended, whatever the text
  Left,     // the player is leaving the game
};

/// What a result `evt` of the service is for the caller. "{name}" in the text stands for that field of the result; "{}" alone
/// hands over the whole result.
struct Answer {
  std::string evt, text;
  std::string status = evt;
};

/// What makes one channel service differ from the others; `ServiceAdapter` does the rest.
struct Service {
  using Read = std::function<Value(const std::string& text)>;
  using Taken = std::function<void(const Value& result)>;

  std::string name;
  std::vector<std::string> channels;
  std::string bridge;  // the class of the native side, or "" for a function of its own:
  std::string api = "";
  std::vector<std::pair<std::string, On>> callbacks;
  std::string loginCall = "callLogin", payCall = "callPay", reportCall = "callSendRoleInfo", logoutCall = "callLogout";

  /// Fields of the account and the fields of the result that fill them.
  std::vector<std::pair<std::string, std::string>> account = {{"uid", "uid"}, {"token", "token"}};
  /// Results other than "success"; the status "logout" ends the session and calls nobody.
  std::vector<Answer> login = {{"failed", "登录失败,请重试"}, {"cancel", "登录取消"}};
  std::vector<Answer> pay = {{"success", "支付成功"}, {"failed", "支付失败"}, {"cancel", "取消支付"}};
  bool loginOnce = false;  // later results of a login are dropped

  std::string switchedUser = "";  // the field that names the user after a switch, where the same one changes nothing
  bool failedSwitchEnds = false;  // a failed switch ends the session too

  /// They make a table with the field `evt` of the native side's texts.
  Read readLogin = TextTools::parseJavaMap, readPay = TextTools::parseJavaMap;
  /// Asks a server for what a login's result lacks and hands the result on, under another `evt` if that fails.
  std::function<void(const Value& result, const Taken& taken)> exchange = nullptr;
  /// Adds what the service wants to know besides to an order; `last` is the result of the last successful login.
  std::function<void(Value& order, const Value& last)> complete = nullptr;
  /// The role report of that type.
  std::function<Value(const Value& type, const Value& payment)> role = nullptr;
  std::map<Moment, std::vector<Value>> reports = {};  // the types sent at each moment
};

/// The services that differ in no more than this.
const std::vector<Service>& services();
/// The one of a channel, or nothing.
const Service* serviceOf(const std::string& channel);
}  // namespace qel::sdk
