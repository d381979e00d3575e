#pragma once
#include "game/Data/CData.h"

namespace data {
struct CUserMissionList : Record<CUserMissionList> {};
}  // namespace data
