#pragma once
#include "game/Data/CData.h"

namespace data {
/// Sign-ups of one troop type and their limit.
struct CTroopType : Record<CTroopType> {
  INTS(troopType, maxNum, curNum)
};

/// One side of a war for a city; `parsed` tells whether there is one.
struct CWarGuildApplyMsg : Record<CWarGuildApplyMsg> {
  INTS(countryId, curNum, countryCurNum, qiXieCurNum, yuanjunCurNum)  // signed up: players, country army, siege engines, reinforcements
  INTS(food, totalPower, applyFood)
  TEXTS(guildName, notice)
  Keyed<CTroopType> troopTypeList{this, "troopTypeList", "troopType"};
  void init() override { forget(); }
};

/// The two sides for which players sign up.
struct CUserApply : Record<CUserApply> {
  One<CWarGuildApplyMsg> def{this, "def"}, atk{this, "atk"};
  INTS(endTime)
  void init() override { forget(); }
};

/// The guilds that hold the city and the right to attack it; `food` is the leading bid.
struct CGuildApply : Record<CGuildApply> {
  INTS(defGuildId, defCountryId, atkGuildId, atkCountryId, endTime, food)
  TEXTS(defGuildName, atkGuildName)
  void init() override { forget(); }
};

struct CCityBuildData : Record<CCityBuildData> {
  INTS(buildId, lv, endTime)
  void init() override { forget(); }
};

struct CCityFiefData : Record<CCityFiefData> {
  INTS(fiefId)
  TEXTS(userName)
  void init() override { forget(); }
};

struct CCityEvent : Record<CCityEvent> {
  INTS(startTime)
  TEXTS(context)
};

/// A war city with all that its panels show.
struct CCountryCityData : Record<CCountryCityData> {
  INTS(cityId, countryId, defense, maxDefense, endTime)
  INTS(food, defFood)
  INTS(cityLv, ore, buildGrade, maxBuildGrade, rangeValue, maxRangeVal)
  TEXTS(guildName, taishouName)  // the guild that holds it and the governor
  One<CGuildApply> guildApply{this, "guildApply"};
  One<CUserApply> userApply{this, "userApply"};
  Keyed<CCityBuildData> builds{this, "builds", "buildId"};
  Keyed<CCityFiefData> fiefs{this, "fiefs", "fiefId"};
  ListOf<CCityEvent> cityEvents{this, "cityEvents"};
  /// Takes the guild's bid (10478) or the player's sign-up (10488) over from the reply.
  void update(const Value& body, int msgId);
  auto buildings() const { return builds.list(); }
  auto fiefsArray() const { return fiefs.list(); }
};
}  // namespace data
