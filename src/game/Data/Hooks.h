#pragma once
#include <functional>
#include <string>

#include "engine/Value.h"
#include "game/Tools/Hook.h"

/// What the records tell to, or ask of, parts that are built on top of them. Nothing happens until the owner of such a
/// part sets its function.
namespace data::hooks {
/// The player gained these: one line each on the screen, or kept for later while item tips are held back.
/// `tipsType` is "item" ({entId, itemCount}) or "Army" (pieces of god equipment, {entId, count}).
inline Hook<void(const std::string& tipsType, const Value& list)> itemsGained{"itemsGained"};

/// The king's level as it arrives, to be kept with the account used last.
inline Hook<void(int64_t usrLv)> levelSeen{"levelSeen"};
/// The king rose a level while playing, for the channel's report.
inline Hook<void()> levelUp{"levelUp"};
/// Ingots gained, or spent if negative, for the channel's report.
inline Hook<void(int64_t change)> cashChanged{"cashChanged"};
/// A mission is completed, for the channel's report.
inline Hook<void(int64_t missionId)> missionCompleted{"missionCompleted"};

/// The month card (1) or lifetime card (2) as the server last told it: {startTime, endTime, gainTime}, or nothing.
inline Hook<Value(int cardType)> monthCard{"monthCard"};
}  // namespace data::hooks
