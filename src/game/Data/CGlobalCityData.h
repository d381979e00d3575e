#pragma once
#include "game/Data/CData.h"

namespace data {
/// A war city as the world map draws it: who holds it, its governor, whether there is a war for it.
struct CGlobalCityInfo : Record<CGlobalCityInfo> {
  INTS(cityId, countryId, defense, isWar)
  TEXTS(guildName, winName)
};

/// The national silver of a country.
struct CYesCountryAtx : Record<CYesCountryAtx> {
  INTS(countryId, silver)
};

/// The war cities of the world and the player's place among them. Each message replaces it all; until then it also
/// holds what the sign-up screens put into `userApplyId` and `groupId`.
struct CGlobalCityData : Record<CGlobalCityData> {
  INTS(myCityId, myFiefId)
  INTS(userApplyId, groupId)      // the city signed up for, absent when none, and the side: 1 attack, 2 defence
  INTS(fromCityId, changeTime)    // the march between cities: where and when it began
  INTS(currPeriod, endTime)       // the period of the country war and its end
  INTS(fiefStatus, fiefaArriveTime, goldStatus, goldArriveTime)
  Keyed<CGlobalCityInfo> globalCitys{this, "globalCitys", "cityId"};
  Keyed<CYesCountryAtx> countrys{this, "countrys", "countryId"};
  CGlobalCityData() { announces({10548}); }
  void init() override { forget(); }
  void clear() override { forget({&groupId}); }
};
}  // namespace data
