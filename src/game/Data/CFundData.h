#pragma once
#include "game/Data/CData.h"

namespace data {
struct CFundData : Record<CFundData> {};
}  // namespace data
