#pragma once
#include "game/Data/CData.h"

namespace data {
struct CBagData : Record<CBagData> {};
}  // namespace data
