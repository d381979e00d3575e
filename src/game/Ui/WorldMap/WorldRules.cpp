/*
 * Answers what the map's screens ask of cities by joining fixed rows of the config tables with the
 * live records in WorldMapData and KingData. It stores no answer, so each call reads the records
 * as they are then. mayEnterFiefs is the one function here that also shows something to the
 * player.
 */
#include "game/Ui/WorldMap/WorldRules.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::world {
Row city(int64_t cityId) { return cityId > kSlots ? Row() : Tools->takeConfig("config/Data/battle/WarCity", cityId); }
std::string cityName(int64_t cityId) { return Tools->takeConfig("config/Data/battle/WarCity", cityId).text("cityName"); }
std::string fiefName(int64_t fiefId) {
  const std::string name = Tools->takeConfig("config/Data/battle/Fief", fiefId).text("name");
  return name == "封地" ? name : name + "封地";
}

const data::CGlobalCityInfo& state(int64_t cityId) {
  // Static, because a reference to it is handed out and must outlive the call.
  static const data::CGlobalCityInfo nobodys;
  const auto known = WorldMapData->GlobalCityData->globalCitys.find(cityId);
  return known == WorldMapData->GlobalCityData->globalCitys.end() ? nobodys : *known->second;
}

int64_t daysOpen() {
  constexpr int64_t kDay = 86400000;
  // A start that lies ahead counts as 0, and the division drops the begun day: 129600000 ms give
  // 1.
  return std::max<int64_t>(0, Tools->getTime() - KingData->BaseInfoData->serverStartTime) / kDay;
}
int64_t daysLeft(int64_t cityId) { return std::max<int64_t>(0, city(cityId).num("openDateNum") - daysOpen()); }

bool isOurs(int64_t cityId) {
  const int64_t holder = state(cityId).countryId;
  // Id 0 means no holder; without that test a player whose own id is 0 would hold every unheld
  // city.
  return holder && holder == KingData->BaseInfoData->countryId;
}

bool isMine(int64_t cityId) { return cityId == KingData->BaseInfoData->cityId; }

bool mayEnterFiefs(int64_t cityId) {
  const bool may = isMine(cityId) || isOurs(cityId);
  if (!may) ui::CSystemTips::create("本国尚未攻占该城池，不可挑战封地");
  return may;
}

bool isWartime() {
  const int64_t period = WorldMapData->GlobalCityData->currPeriod;
  return period == signup::SignUp || period == signup::Battle || period == signup::Settling || period == signup::Rewards;
}
}  // namespace qel::world
