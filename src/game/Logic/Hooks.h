#pragma once
#include <functional>
#include <string>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Value.h"

/// What the session controller, the account service and the boot-time hooks ask of screens and of channel adapters.
/// Nothing happens until the owner of such a part sets its function.
namespace qel::hooks {
using Result = std::function<void(const Value& result)>;

// Screens
/// The shared busy overlay: one more hold on it, one less, gone whatever holds it.
inline std::function<void(double delay, double timeout, std::function<void()> onTimeout)> busyTryCreate = [](double, double, auto) {};
inline std::function<void()> busyTryClose = [] {}, busyDismiss = [] {};
/// Covers the screen for so many seconds at most, apart from the shared overlay; call what it gives back to end it.
inline std::function<std::function<void()>(double timeout)> coverScreen = [](double) { return [] {}; };
/// Adds a line {`type` "post" or "normal", `words`} to the broadcast bar.
inline std::function<void(const Value& line)> broadcast = [](auto&) {};
/// Removes the broadcast bar with its lines.
inline std::function<void()> broadcastClear = [] {};
/// Shows what the player gained, a line each; the arguments are those of `data::hooks::itemsGained`.
inline std::function<void(const std::string& tipsType, const Value& list)> showGained = [](auto&, auto&) {};
/// Shows the result of the combat in `qel::WarData` on the running scene, in the window of that `combatType`.
inline std::function<void(int combatType)> showCombatResult = [](int) {};
/// Makes a comment that drifts over the running scene; it takes its lane from the session controller and leaves by itself.
inline std::function<Ref<Node>(int64_t id, const std::string& text, Color color)> makeBarrage = [](auto...) { return Ref<Node>(); };
/// Forgets what the server told of month cards.
inline std::function<void()> forgetMonthCards = [] {};

// Channels
/// Has the player sign in with "pelmo", "weixin" or "qq"; the result is that adapter's, nothing if there is none.
inline std::function<void(const std::string& sdk, Result done)> signIn = [](auto&, const Result& done) { done({}); };
/// The address that gives the access token for a code of WeChat's sign-in.
inline std::function<std::string(const std::string& code)> weixinTokenUrl = [](auto&) { return std::string(); };
/// The edition under which the QQ bridge signs players in.
inline std::function<std::string()> qqAppName = [] { return std::string(); };
/// The account id that the UC adapter keeps.
inline std::function<std::string()> ucAccountId = [] { return std::string(); };
/// Reports the role to the publisher: 0 created, 1 entered the game, 2 left, 3 level up, 4 about to pay.
inline std::function<void(int kind)> pelmoReport = [](int) {};
/// Tells the publisher that the player logs out.
inline std::function<void()> pelmoLogout = [] {};
/// The package name of the program on Android, else "".
inline std::function<std::string()> androidPackageName = [] { return std::string(); };
}  // namespace qel::hooks
