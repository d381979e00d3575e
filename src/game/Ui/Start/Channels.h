#pragma once
#include <functional>
#include <string>

#include "engine/Value.h"
#include "game/Tools/Hook.h"

namespace qel {
/// How the players of a channel sign in.
enum class SignIn {
  Form,      // with a name and a password at the game's own account service, or with a generated account
  Own,       // the same; the account used last goes on to the choice of a server at once
  Test,      // with any name
  Sdk,       // in the channel's own window
  SdkOnly,   // the same, again and again until it succeeds
  Quick,     // in the aggregator's window
  Pelmo,     // in the publisher's window
  Ysdk,      // with WeChat or QQ, as the channel knows them
  Protocol,  // with an account of the publisher, in a form of ours
};
/// That of this build's channel.
SignIn signInOfChannel();
/// Whether its players may change the account before they enter the game.
bool switchesAccount();

namespace hooks {
/// Opens the login of this channel's adapter, or the way into it that `kind` names. `done` gets "success" with the login's
/// result, "cancel", "failed" with a text, or whatever else the adapter says.
using ChannelDone = std::function<void(const std::string& status, const Value& result)>;
inline Hook<void(const std::string& kind, const ChannelDone& done)> channelLogin{"channelLogin"};
/// Ends the login of this channel's adapter; the session controller hears of it.
inline Hook<void()> channelLogout{"channelLogout"};
/// What the channel's adapter knows of the login before, or nothing.
inline Hook<Value()> channelLoginInfo{"channelLoginInfo"};
/// Registers ("register") or signs in ("login") with the publisher's own accounts.
inline Hook<void(const std::string& what, const std::string& name, const std::string& password, const ChannelDone& done)> protocolAccount{"protocolAccount"};
/// Tells the channel of a new role.
inline Hook<void()> roleCreated{"roleCreated"};
/// Tells the channel that the main city is entered.
inline Hook<void()> cityEntered{"cityEntered"};
}  // namespace hooks
}  // namespace qel
