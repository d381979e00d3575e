#pragma once
#include "game/Data/CData.h"

namespace data {
struct CConsumeBack : Record<CConsumeBack> {};
}  // namespace data
