#pragma once
#include "game/Data/CData.h"

namespace data {
struct CGetSignData : Record<CGetSignData> {};
}  // namespace data
