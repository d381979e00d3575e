#pragma once
#include "game/Data/CData.h"

namespace data {
struct CastleBuilder : Record<CastleBuilder> {
  INTS(casBuilderId)
};
}  // namespace data
