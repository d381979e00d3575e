#pragma once
#include "Player.h"

/// The world map as it lies before a player: who holds which city. His country has 建邺 and 襄阳.
struct Realm {
  explicit Realm(Player& me);
  /// The body of "GetGlobalCity".
  Value told(Player& me);

  Rows cities{"cityId"};  // as "GetGlobalCity" has them
  KEPT(cities)
};
