#pragma once
#include "game/Data/CData.h"

namespace data {
struct CUserTechList : Record<CUserTechList> {};
}  // namespace data
