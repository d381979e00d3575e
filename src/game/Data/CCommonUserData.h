#pragma once
#include "game/Data/CData.h"

namespace data {
struct CCommonUserData : Record<CCommonUserData> {};
}  // namespace data
