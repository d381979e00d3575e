#pragma once
#include "Fight.h"
#include "Player.h"

/// Fights that were told of by their `combatId`, for "GetCombat".
struct Fights {
  std::map<std::string, Value> kept;
  /// Keeps the body that `fight` gave and returns the id to tell the client. The type says which result window follows.
  std::string keep(Value fought, int64_t combatType) {
    const std::string id = "fight" + std::to_string(kept.size() + 1);
    fought.set("combatId", id);
    fought.set("combatType", combatType);
    kept[id] = std::move(fought);
    return id;
  }
};
