#pragma once
#include "game/Data/CData.h"

namespace data {
/// How full a gold-mine area is, of all players and of the player's country.
struct CSimpleGold : Record<CSimpleGold> {
  INTS(goldMineId, curPersonNum, maxPersonNum, countryPersonNum, countryMaxPersonNum)
};

/// The gold-mine areas of the world map; each message replaces them all.
struct CGlobalGoldData : Record<CGlobalGoldData> {
  INTS(myGoldMineId, goldNum, startTime)
  Keyed<CSimpleGold> mines{this, "mines", "goldMineId"};
  CGlobalGoldData() { announces({10682}); }
  void init() override { forget(); }
};
}  // namespace data
