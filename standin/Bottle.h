#pragma once
#include "Player.h"

/// The stamina that friends have given him: 30 fill the bottle, -1 says that he drank it today.
struct Bottle {
  int64_t stamina;
  KEPT(stamina)
  explicit Bottle(const Player& me) : stamina(me.hasPast() ? 30 : 0) {}
};
