#pragma once
#include "game/Data/CData.h"

namespace data {
struct CKingLvData : Record<CKingLvData> {};
}  // namespace data
