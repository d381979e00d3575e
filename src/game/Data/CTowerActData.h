#pragma once
#include "game/Data/CData.h"

namespace data {
/// The tower stages whose award was claimed.
struct CTowerActData : Record<CTowerActData> {
  IDS(gainStageId)
  void Gain(const Value& body) { gainStageId.add(body["stageId"]); }
};
}  // namespace data
