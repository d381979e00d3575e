#pragma once
#include "game/Data/CData.h"

namespace data {
struct DailyRecharge : Record<DailyRecharge> {};
}  // namespace data
