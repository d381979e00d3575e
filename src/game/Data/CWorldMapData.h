#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Data/CGlobalCityData.h"
#include "game/Data/CGlobalGoldData.h"

namespace data {
/// What the world map shows: all cities and gold mines in short, and the cities last asked for in full.
struct CWorldMapData : Record<CWorldMapData> {
  Keyed<CCountryCityData> citys{this, "citys", "cityId"};
  std::shared_ptr<CGlobalCityData> GlobalCityData = std::make_shared<CGlobalCityData>();
  std::shared_ptr<CGlobalGoldData> GlobalGoldData = std::make_shared<CGlobalGoldData>();
  CWorldMapData() { announces({10718}); }
  void init() override { citys.clear(); }
  void clear() override { citys.clear(); }
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CWorldMapData> WorldMapData;
}
