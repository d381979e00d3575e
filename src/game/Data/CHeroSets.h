#pragma once
#include "game/Data/CData.h"

namespace data {
struct CHeroSets : Record<CHeroSets> {};
}  // namespace data
