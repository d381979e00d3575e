#pragma once
#include "Fight.h"
#include "Player.h"

/// Keeps a fight for "GetCombat" and returns its id. The type (qel::combatType) picks the window of its result.
std::string keepFight(World& world, Value record, int64_t type);
/// The same for one that a report names: it can be watched for some days.
std::string keepReported(World& world, Value record, int64_t type);
/// Whether such a one can still be watched.
bool isKept(World& world, const Value& combatId);
/// A player's troop with his heroes as they are now.
Value troopOf(const Player& me);
/// Refuses a fight while nobody stands in it.
void requireTroop(const Player& me);
/// His troop against an enemy of NPCDefine, with a hero of NPCHero beside him if one helps; `won` tells how it ended.
struct Fought {
  Value record;
  bool won;
};
Fought fightNpc(Player& me, const Value& enemy, int64_t helper = 0);
