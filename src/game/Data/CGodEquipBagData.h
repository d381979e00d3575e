#pragma once
#include "game/Data/CData.h"

namespace data {
struct CGodEquipBagData : Record<CGodEquipBagData> {};
}  // namespace data
