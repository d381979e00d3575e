#pragma once
#include "game/Data/CData.h"

namespace data {
/// The king levels whose award was claimed.
struct CKingLvData : Record<CKingLvData> {
  IDS(gainLevel)
  void Gain(const Value& body) { gainLevel.add(body["level"]); }
};
}  // namespace data
