#pragma once
#include "game/Data/CData.h"

namespace data {
/// A cell of the combat field: column 0 to 9, row 0 to 2 counted from the other side than the message does.
struct CPosData : Record<CPosData> {
  INTS(x, y)
  void onParsed(int) override { y = y == 0 ? 2 : y % 2; }
};

/// A hero with his troops, an NPC unit or a wall, and what it did over the whole combat.
struct CCombatUnitData : Record<CCombatUnitData> {
  INTS(unitId, armyEntId, level)
  INTS(unitType, heroId)  // 1: a player's hero, `heroId` is his kind; else it names an NPC hero
  TEXTS(name, icon, heroFate)
  IDS(skillIds)
  INTS(totalArmyNum, initArmyNum, currArmyNum)  // troops: when full, at the start
  INTS(totalHurt, addArmyNum, skillFireNum, commonDpsHurt, skillDpsHurt)  // troops lost and regained, skills fired, damage dealt
  INTS(growing, relifeNum, dps)
  void onParsed(int) override { reset(); }

  // The replay's.
  int64_t nowArmyNum = 0;
  bool bCallNPC = false;  // joined during the combat
  /// Makes ready for another replay.
  void reset() { nowArmyNum = initArmyNum; }
};
}  // namespace data
