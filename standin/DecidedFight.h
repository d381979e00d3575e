#pragma once
#include "Player.h"

/// A fight of a player's troop that ends as it must: whoever has to lose is weakened until he does.
Value decidedFight(Player& me, Value theirs, bool won, unsigned seed = 0);
/// The same against an enemy of the tables.
Value decidedFight(Player& me, int64_t npcId, bool won);
