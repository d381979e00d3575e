#pragma once
#include <string>

#include "engine/Value.h"

// Fights in which certain things must be seen; both line-ups have five heroes on the places 1, 3, 5, 7 and 9.

/// The first side loses: heroes whose skills answer deaths and losses, effects that come, are renewed and go, poison and cures.
Value lostFight(const Value& a, const Value& b);
/// Skills that show on the ground, and one that does nothing to anybody.
Value skillsFight(const Value& a, const Value& b);
/// A wall of each side is hit, and one falls.
Value siegeFight(const Value& a, const Value& b);

/// The record of a fight that is there only to be looked at, by its id: "siege", "war", "mine", "spar"; nothing for another.
Value shownFight(const std::string& id, const Value& a);
