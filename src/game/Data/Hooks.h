#pragma once
#include <functional>
#include <string>

#include "engine/Value.h"

/// What the records tell to, or ask of, parts that are built on top of them. Nothing happens until the owner of such a
/// part sets its function.
namespace data::hooks {
/// The player gained these: one line each on the screen, or kept for later while item tips are held back.
/// `tipsType` is "item" ({entId, itemCount}) or "Army" (pieces of god equipment, {entId, count}).
inline std::function<void(const std::string& tipsType, const Value& list)> itemsGained = [](auto&, auto&) {};

/// The king's level as it arrives, to be kept with the account used last.
inline std::function<void(int64_t usrLv)> levelSeen = [](auto) {};
/// The king rose a level while playing, for the channel's report.
inline std::function<void()> levelUp = [] {};
/// Ingots gained, or spent if negative, for the channel's report.
inline std::function<void(int64_t change)> cashChanged = [](auto) {};
/// A mission is completed, for the channel's report.
inline std::function<void(int64_t missionId)> missionCompleted = [](auto) {};

/// The month card (1) or lifetime card (2) as the server last told it: {startTime, endTime, gainTime}, or nothing.
inline std::function<Value(int cardType)> monthCard = [](int) { return Value(); };
}  // namespace data::hooks
