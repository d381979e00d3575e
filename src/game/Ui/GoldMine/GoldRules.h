#pragma once
#include "engine/Geometry.h"
#include "game/Data/CGoldWarData.h"
#include "game/Tools/Table.h"

/// What all windows of the gold mine ask of the open area.
namespace qel::gold {
using User = std::shared_ptr<data::CGoldMineUserData>;
using Army = data::CGoldMineUserArmyData;

/// Whether an area is open.
bool isInside();
/// Somebody who is in it, or nothing.
User user(int64_t userId);
/// The player there; nothing until he has a base.
User me();
/// Whether a player of that guild, 0 for none, clashes with whoever digs beside him.
bool clashes(int64_t guildId, const User& neighbour);
/// The player's own army of that type, or nothing.
std::shared_ptr<Army> myArmy(int64_t armyType);
/// True while the collection contest runs there.
bool contestRuns();
/// Costs and times of the contest.
Row getGoldMineConfig();
/// Army orders that a march costs now: half of them while the contest runs.
std::string marchCost();
/// The name of an area; "" for none.
std::string areaName(int64_t goldMineId);
/// "吴" for 1.
std::string countryWord(int64_t countryId);
/// The colour in which a country's part is shown.
Color countryColor(int64_t countryId);
/// "12.34万", cut after two places; 10000 and less as they are.
std::string amount(int64_t number);

// Armies
/// The picture for main, second and reserve army.
const char* typePicture(int64_t armyType);
/// Its share of the owner's power.
int64_t typePower(int64_t armyType, int64_t power);
/// An injury that is over counts for none, though the server may not have said so yet.
bool isSeriousInjury(const Army& army);
/// At its post and fit.
bool isReady(const Army& army);
/// How an army is, in the order of its pictures.
enum class State { Waits, Guards, Marches, Hurt };
State stateOf(const Army& army);
const char* statePicture(State state);
/// When a march or an injury ends, as a server time; 0 for an army at rest.
int64_t busyUntil(const Army& army);
}  // namespace qel::gold
