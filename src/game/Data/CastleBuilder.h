#pragma once
#include "game/Data/CData.h"

namespace data {
/// A builder of the castle.
struct CastleBuilder : Record<CastleBuilder> {
  INTS(casBuilderId, builderId, builderType, level, speed, status)
  TEXTS(name, icon)
  INTS(buiId, buiEntId, buiLv, finishTime)  // the work under way: its building, the level being built, its end; absent when idle
  INTS(expire)                              // end of his hire
  void init() override { forget({&status}); }
  /// True while he has a building to work on.
  bool working() const { return buiId.given(); }
};
}  // namespace data
