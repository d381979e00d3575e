#pragma once
#include "game/Data/CData.h"

namespace data {
struct CBuildingsData : Record<CBuildingsData> {};
}  // namespace data
