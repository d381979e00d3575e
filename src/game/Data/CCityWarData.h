#pragma once
#include "game/Data/CData.h"

namespace data {
/// An effect on a participant; `moveEffDttm` is when one on his speed ends.
struct CGVGWarUnitEffectValueData : Record<CGVGWarUnitEffectValueData> {
  INTS(effId, effVal, moveEffDttm)
};

/// A participant of the country war. A message refills him in place, so what it doesn't tell stays.
struct CGVGWarUnitData : Record<CGVGWarUnitData> {
  INTS(userId, countryId, power, yesterdayRankId)
  TEXTS(userName, guildName, icon)
  INTS(group, troopType)  // 1 attack, 2 defence; the troop signed up with
  INTS(fortressId, food, armyPercent, tiNeng)
  INTS(totalWin, totalFood, totalOccupy, lastWinTime, lastFoodTime, lastOccupyTime)
  INTS(moveFromId, moveToId, moveStartDttm, moveEndDttm)  // the move under way
  INTS(itemCd, reliveCd, moveCd, resumeArmyCd, skillCd)   // when each may be done again
  INTS(isWatch, isDel)                                    // only watches; has left
  INTS(cityOfficeId, endTime)
  IDS(officeIds)
  Keyed<CGVGWarUnitEffectValueData> effects{this, "effects", "effId"};
};

/// A call to a fortress, until `endTime`.
struct CGVGWarMeetData : Record<CGVGWarMeetData> {
  INTS(fortressId, endTime)
};

/// A camp with the participants of its side.
struct CWarCampData : Record<CWarCampData> {
  TEXTS(name)
  INTS(group, countryId)
  INTS(coldTime, npcExptime)  // when the camp may call again; when its national armies leave
  IDS(leaderList)
  Keyed<CGVGWarUnitData> units{this, "units", "userId"};
  Keyed<CGVGWarMeetData> meets{this, "meets", "fortressId"};
  void init() override { forget(); }
};

/// A fight at a fortress; `combatId` fetches its replay.
struct CGVGCombatRecordData : Record<CGVGCombatRecordData> {
  TEXTS(combatId)
  INTS(winUserId)
  INTS(atkUserId, atkCountryId, atkArmyPercent)
  INTS(defUserId, defCountryId, defArmyPercent)
  TEXTS(atkUserName, atkIcon, defUserName, defIcon)
};

/// A fortress: its defence, its food, who holds it (1 attack, 2 defence, 0 neither) and who stands in it.
struct CGVGFortressData : Record<CGVGFortressData> {
  INTS(id, hp, maxHp, group, food, maxFood)
  IDS(userIds)
  ListOf<CGVGCombatRecordData> records{this, "records"};
};

/// The war for a city as the player entered it. What happens after that goes through CGVGMsgDespatcher.
struct CCityWarData : Record<CCityWarData> {
  INTS(cityId, fortressId, endTime)
  INTS(group)  // the player's side: 1 attack, 2 defence, 0 neither
  Keyed<CGVGFortressData> fortressList{this, "fortressList", "id"};
  One<CWarCampData> attCamp{this, "attCamp"}, defCamp{this, "defCamp"};
  CCityWarData() { announces({10376}); }
  void init() override { forget(); }
};
}  // namespace data
