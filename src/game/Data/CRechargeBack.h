#pragma once
#include "game/Data/CData.h"

namespace data {
struct CRechargeBack : Record<CRechargeBack> {};
}  // namespace data
