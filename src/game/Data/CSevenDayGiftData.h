#pragma once
#include "game/Data/CData.h"

namespace data {
struct CSevenDayGiftData : Record<CSevenDayGiftData> {};
}  // namespace data
