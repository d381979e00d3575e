#pragma once
#include "Player.h"

/// A fight of a player's troop against an enemy of the tables that ends as it must: whoever has to lose is weakened until he does.
Value decidedFight(Player& me, int64_t npcId, bool won);
