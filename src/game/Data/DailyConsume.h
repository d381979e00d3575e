#pragma once
#include "game/Data/DailyRecharge.h"

namespace data {
/// Rewards for spending day by day; the ladder is that of recharging.
struct DailyConsume : Record<DailyConsume, DailyRecharge> {};
}  // namespace data
