#pragma once
#include <functional>

#include "Fight.h"
#include "Player.h"

/// Keeps the record of a fight for whoever asks for it, and gives the id by which he does. Types are those of the client's `combatType`.
std::string keepFight(World& world, Value record, int type);

/// A fight of a player's troop against an enemy of the tables that ends as it must: whoever has to lose is weakened until he does.
Value decidedFight(Player& me, int64_t npcId, bool won);
