#pragma once
#include "game/Data/CData.h"

namespace data {
struct DailyConsume : Record<DailyConsume> {};
}  // namespace data
