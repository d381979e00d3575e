/*
 * Answers questions about the player's city from two sources: static tables under config/Data/main
 * and the live records below qel::KingData. The object has no fields of its own, so an answer
 * shows the records as they are at the call. A building's name leads through the static table to
 * its kind, and the kind to the player's own building. The collect methods write a server reply
 * into the base info that getResBuildingLayerData reads.
 */
#include "game/Data/CityQueries.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"

const Table& CityQueries::takeBuildConfig() const { return qel::Tools->requireConfig("config/Data/main/Building"); }

Row CityQueries::takeBuildConfig(int64_t entId) const { return takeBuildConfig()[entId]; }

int64_t CityQueries::takeBuildEntId(std::string_view name) const {
  for (auto row : takeBuildConfig())
    if (row.text("buiName") == name) return row.num("entId");
  return 0;
}

CityQueries::Building CityQueries::takeBuildingByEnt(int64_t buiEntId) const {
  // The list is keyed by the building's own id, so a search by kind has to walk it; of several
  // buildings of one kind the first is returned.
  for (auto& [id, building] : qel::KingData->BuildingsData->buiList)
    if (building->buiEntId == buiEntId) return building;
  return nullptr;
}

CityQueries::Building CityQueries::takeBuildingById(int64_t casBuiId) const { return qel::KingData->BuildingsData->buiList.get(casBuiId); }

const std::vector<CityQueries::Building>& CityQueries::takeBuildingList() const { return qel::KingData->BuildingsData->buildingOrder; }

CityQueries::CityWall CityQueries::takeCityWall() const {
  auto& info = *qel::KingData->BaseInfoData;
  return {info.casLv, info.rangeValue, info.nextLvRangeValue};
}

void CityQueries::collectWood(const Value& reply) const {
  auto& info = *qel::KingData->BaseInfoData;
  info.bronzeNum.fill(reply["bronzeNum"], 0);
  info.casBronze.fill(reply["casBronze"], 0);
}

void CityQueries::collectCoin(const Value& reply) const {
  auto& info = *qel::KingData->BaseInfoData;
  info.moneyNum.fill(reply["moneyNum"], 0);
  info.casMoney.fill(reply["casMoney"], 0);
}

CityQueries::Resources CityQueries::getResBuildingLayerData() const {
  auto& info = *qel::KingData->BaseInfoData;
  // Filled by position: four wood values, then four coin values. All are int64_t, so a swapped
  // pair would still compile.
  return {info.bronzeNum, info.casBronze, info.bronzeProcNum, info.bronzeLimit, info.moneyNum, info.casMoney, info.moneyProcNum, info.moneyLimit};
}

Row CityQueries::takeNational(const Key& key) const {
  auto& countries = qel::Tools->requireConfig("config/Data/main/Country");
  // The table is indexed by id, so only a text key needs the search by countryName.
  if (!key.isText) return countries[key];
  for (auto row : countries)
    if (row.text("countryName") == key.text) return row;
  return {};
}

const Table& CityQueries::takeTowerFloors() const { return qel::Tools->requireConfig("config/Data/main/Tower"); }

std::vector<Row> CityQueries::takeSchoolTechList() const { return qel::Tools->takeConfigByProperty("config/Data/main/Technology", "target", 0); }
