#pragma once
#include "game/Data/CData.h"

namespace data {
/// An army of a player or country in the contest.
struct CGoldMineUserArmyData : Record<CGoldMineUserArmyData> {
  INTS(id, userId, pos)  // `pos` is the owner's slot, which requests name
  INTS(armyType)         // 1 main, 2 second, 3 reserve
  INTS(status)           // 0 and 1 at rest, 2 marching, 3 badly hurt
  INTS(flag, armyUserId) // at rest: 1 if it guards another player's base, and whose
  INTS(armyPercent, atkType)
  INTS(sourcePointid, pointId, startTime, endime)  // the march: from, to, start, arrival
  INTS(fastNum, fastTime)                          // speed-ups bought for it, milliseconds gained
  INTS(zhongShangTime)                             // end of the injury
};

struct CGoldMineUserBuffData : Record<CGoldMineUserBuffData> {
  INTS(id, endTime)
};

/// Somebody on the contest map.
struct CGoldMineUserData : Record<CGoldMineUserData> {
  INTS(userId, userLv, countryId, guildId, power, yesterdayRankId)
  INTS(userType)  // 0 player, 1 brigand, 2 country army
  TEXTS(userName, guildName, icon)
  INTS(pointId, startTime, protectTime, moveCityCD)  // the base: its tile, since when, protected until
  INTS(heartNum, maxHeartNum, reliveNum, maxReliveNum, killNum, goldNum)
  INTS(goldNpcId, sts, nextStsTime)  // of brigands and camps
  Keyed<CGoldMineUserArmyData> armyList{this, "armyList", "id"};
  Keyed<CGoldMineUserBuffData> buffList{this, "buffList", "id"};
};

/// A place to collect gold and who does so.
struct CGoldMineMineCaiJiPointData : Record<CGoldMineMineCaiJiPointData> {
  INTS(pointId, userId, guildId, caiJiProtectTime)
};

/// A mine: its tiles and the places around it.
struct CGoldMineMineData : Record<CGoldMineMineData> {
  INTS(goldId)
  IDS(pointIds)
  Keyed<CGoldMineMineCaiJiPointData> points{this, "points", "pointId"};
};

struct CGoldMineBuffData : Record<CGoldMineBuffData> {
  INTS(pointId, resId)
};

struct CGoldMineFoodPointOneData : Record<CGoldMineFoodPointOneData> {
  INTS(pointId, type)
};

/// The granary of a country; not `parsed` when the area has none.
struct CGoldMineFoodPointData : Record<CGoldMineFoodPointData> {
  INTS(countryId)
  IDS(pointIds)
  Keyed<CGoldMineFoodPointOneData> pList{this, "pList", "pointId"};
};

/// The gold-mine area that the player has entered. A message replaces it all; the contest keeps it up after that.
struct CGoldWarData : Record<CGoldWarData> {
  INTS(goldMineId)
  INTS(enter)  // the player's base stands here
  INTS(sts)    // 0 the contest runs, 1 it is over, -1 not open yet
  INTS(open, arriveTime, myActGoldId, buildNum)
  INTS(failCountryId, failNum)  // the country whose armies have lost, and how often
  INTS(moveNum)                 // how often the player's base has moved
  Keyed<CGoldMineUserData> goldUsers{this, "goldUsers", "userId"};
  Keyed<CGoldMineMineData> goldPoints{this, "goldPoints", "goldId"};
  Keyed<CGoldMineBuffData> buffPoints{this, "buffPoints", "pointId"};
  One<CGoldMineFoodPointData> foodP1{this, "foodP1"}, foodP2{this, "foodP2"};
  void init() override { forget({&moveNum}); }
  /// The contest scene closes.
  void clear() override { forget({&moveNum, &sts, &myActGoldId}); }

  // Set by the contest scene.
  int64_t countryIdL = 0, countryIdR = 0, oreType = 0, goldArriveTime = 0, goldStatus = 0;
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CGoldWarData> GoldMineWarData;
}
