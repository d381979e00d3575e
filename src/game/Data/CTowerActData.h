#pragma once
#include "game/Data/CData.h"

namespace data {
struct CTowerActData : Record<CTowerActData> {};
}  // namespace data
