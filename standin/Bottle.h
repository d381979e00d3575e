#pragma once
#include "Keeper.h"

/// The stamina that friends have given him: 30 fill the bottle, -1 says that he drank it today.
struct Bottle {
  int64_t stamina = 30;
  KEPT(stamina)
};
