#pragma once
#include <functional>
#include <string>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Value.h"
#include "game/Tools/Hook.h"

/// What the session controller, the account service and the boot-time hooks ask of screens and of channel adapters.
/// Nothing happens until the owner of such a part sets its function.
namespace qel::hooks {
using Result = std::function<void(const Value& result)>;

// Screens
/// The shared busy overlay: one more hold on it, one less, gone whatever holds it.
inline Hook<void(double delay, double timeout, std::function<void()> onTimeout)> busyTryCreate{"busyTryCreate"};
inline Hook<void()> busyTryClose{"busyTryClose"}, busyDismiss{"busyDismiss"};
/// Covers the screen, apart from the shared overlay, until what it gives back is called, or for so many seconds; `onTimeout` hears of that.
inline Hook<std::function<void()>(double timeout, std::function<void()> onTimeout)> coverScreen{"coverScreen", [](double, const auto&) { return [] {}; }};
/// Adds a line {`type` "post" or "normal", `words`} to the broadcast bar.
inline Hook<void(const Value& line)> broadcast{"broadcast"};
/// Removes the broadcast bar with its lines.
inline Hook<void()> broadcastClear{"broadcastClear"};
/// Shows what the player gained, a line each; the arguments are those of `data::hooks::itemsGained`.
inline Hook<void(const std::string& tipsType, const Value& list)> showGained{"showGained"};
/// Shows the result of the combat in `qel::WarData` on the running scene, in the window of that `combatType`.
inline Hook<void(int combatType)> showCombatResult{"showCombatResult"};
/// Whether such a result is on the running scene.
inline Hook<bool()> showsResult{"showsResult"};
/// Makes a comment that drifts over the running scene; it takes its lane from the session controller and leaves by itself.
inline Hook<Ref<Node>(int64_t id, const std::string& text, Color color)> makeBarrage{"makeBarrage"};
/// Forgets what the server told of month cards.
inline Hook<void()> forgetMonthCards{"forgetMonthCards"};
/// Forgets where the new-player guide stood.
inline Hook<void()> forgetGuide{"forgetGuide"};
/// Asks the player to answer with one of two buttons, or only with "yes". The dialog is gone before `answered` is called.
inline Hook<Ref<Node>(const std::string& text, std::function<void(bool yes)> answered, bool onlyYes)> ask{"ask"};
/// Asks the player whether he will spar with another, and ends that question.
inline Hook<void(int64_t userId, const std::string& userName)> askToSpar{"askToSpar"};
inline Hook<void()> endSparringRequest{"endSparringRequest"};
/// Offers to tell friends what the player has achieved; takes the server's message about it.
inline Hook<void(const Value& event)> offerPost{"offerPost"};

// Channels
/// Has the player sign in with "pelmo", "weixin" or "qq"; the result is that adapter's, nothing if there is none.
inline Hook<void(const std::string& sdk, Result done)> signIn{"signIn", [](auto&, const Result& done) { done({}); }};
/// The address that gives the access token for a code of WeChat's sign-in.
inline Hook<std::string(const std::string& code)> weixinTokenUrl{"weixinTokenUrl"};
/// The edition under which the QQ bridge signs players in.
inline Hook<std::string()> qqAppName{"qqAppName"};
/// The account id that the UC adapter keeps.
inline Hook<std::string()> ucAccountId{"ucAccountId"};
/// Reports the role to the publisher: 0 created, 1 entered the game, 2 left, 3 level up, 4 about to pay.
inline Hook<void(int kind)> pelmoReport{"pelmoReport"};
/// Tells the publisher that the player logs out.
inline Hook<void()> pelmoLogout{"pelmoLogout"};
/// The package name of the program on Android, else "".
inline Hook<std::string()> androidPackageName{"androidPackageName"};
}  // namespace qel::hooks
