#pragma once
#include <set>

#include "Rows.h"
#include "game/Tools/Table.h"

class Player;

/// What raises a value: a number to add and a percentage. By the kind of value, "HERO_POWER" and others.
struct Bonus {
  double added = 0, percent = 0;
};
using Bonuses = std::map<std::string, Bonus>;

/// What a player has that raises his heroes: technologies, the atlas and a disguise pill for all, and who stands together in his troop.
struct Backing {
  Backing() = default;
  explicit Backing(const Player& player);
  Bonuses bonuses;
  std::set<int64_t> troop;  // kinds of heroes
};

/// Has a hero's values follow from his kind, level and growth and from all that raises them. Their sum is his power, `fightPower`: the one
/// measure of strength, for enemies of the tables as well.
void reckonHero(Value& hero, const Backing& backing = {});
/// The arm from which one is advanced; an empty row if it is a basic one.
Row armBefore(int64_t armyEntId);
/// The god pieces that a hero wears go back into the bag.
void takeOffPieces(Player& me, Value& hero);
/// What a player has ever had of the atlas, heroes (1) or equipment (2), by colour.
std::map<int64_t, Value::List> atlasOf(const Player& player, int64_t type);
