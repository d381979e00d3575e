#pragma once
#include "game/Data/CData.h"

namespace data {
struct RechagreCount : Record<RechagreCount> {};
}  // namespace data
