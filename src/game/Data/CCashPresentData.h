#pragma once
#include "game/Data/CData.h"

namespace data {
struct CCashPresentData : Record<CCashPresentData> {};
}  // namespace data
