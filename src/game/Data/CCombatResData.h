#pragma once
#include "game/Data/CActionData.h"

namespace data {
/// One side of a combat.
struct CCombatTeamData : Record<CCombatTeamData> {
  INTS(userId, level, teamPower, fId)
  INTS(teamType)  // 0: a player's side
  TEXTS(teamName, guildName, icon)
  INTS(initArmyNum, remainArmyNum, totalArmyNum, tiNeng)
  IDS(conns, finishConns)
  Keyed<CCombatUnitData> units{this, "units", "unitId"};
  ListOf<CCombatUnitData> walls{this, "walls"};
  void onParsed(int) override { nowArmyNum = initArmyNum; }

  int64_t nowArmyNum = 0;  // the replay's
  /// Makes the side, its units and its walls ready for another replay.
  void reset();
};

/// A round: its actions in order.
struct CCombatRoundData : Record<CCombatRoundData> {
  ListOf<CActionData> msgList{this, "msgList", makeAction};
};

/// A combat as the server resolved it, ready to be replayed. Each message replaces the one before.
struct CCombatResData : Record<CCombatResData> {
  TEXTS(combatId)
  INTS(combatType, round, useTiNeng)
  INTS(winType)  // 1: the attacker won
  One<CCombatTeamData> attacker{this, "attacker"}, defender{this, "defender"};
  ListOf<CCombatRoundData> actions{this, "actions"};
  CCombatResData() { announces({10154}); }
  void init() override;
  void onParsed(int msgId) override;

  /// Whether the player counts this combat as won.
  bool bWin = false;
  /// What the screen that started the combat tells the replay and the result window. No message touches them.
  Value combatData = Value::table(), infoData;
  /// Makes both sides ready for another replay.
  void reset();
};
}  // namespace data
