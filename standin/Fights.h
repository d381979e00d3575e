#pragma once
#include "Player.h"

/// Fights that were fought, until somebody watches them: `me.world.of<Fights>().keep(fight(...), type)` gives the `combatId`, and
/// "GetCombat" the record.
struct Fights {
  std::map<std::string, Value> kept;
  std::string keep(Value record, int combatType) {
    const std::string id = "C" + std::to_string(kept.size() + 1);
    record.set("combatId", id);
    record.set("combatType", combatType);
    kept[id] = std::move(record);
    return id;
  }
};
