#pragma once
#include "game/Data/CData.h"

namespace data {
/// The formation in use and who stands in it: a hero id, or 0, for each position.
struct CTroopData : Record<CTroopData> {
  INTS(formationId)
  IDS(heroIds, adviserIds)
  void init() override { forget(); }
  /// Tells the heroes whether they stand in it.
  void onParsed(int msgId) override;
};

/// The player's troop and the formations he may choose.
struct CTroopInfoData : Record<CTroopInfoData> {
  One<CTroopData> troop{this, "troop"};
  IDS(formationIds)
  CTroopInfoData() { announces({10252, 10254}); }
};
}  // namespace data
