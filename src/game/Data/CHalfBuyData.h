#pragma once
#include "game/Data/CData.h"

namespace data {
struct CHalfBuyData : Record<CHalfBuyData> {};
}  // namespace data
