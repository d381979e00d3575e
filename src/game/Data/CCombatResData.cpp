/*
 * Judges from the player's side whether a received combat counts as won, and rewinds the troop
 * counts for another replay.
 */
#include "game/Data/CCombatResData.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"

namespace data {
void CCombatTeamData::reset() {
  nowArmyNum = initArmyNum;
  for (auto& [id, unit] : units) unit->reset();
  for (auto& wall : walls) wall->reset();
}

void CCombatResData::init() {
  forget();
  // Not a schema field, so forget doesn't reach it.
  bWin = false;
}

void CCombatResData::onParsed(int) {
  const auto& me = *qel::KingData->BaseInfoData;
  const auto& winner = winType == 1 ? *attacker : *defender;
  // Participants are compared by user id; for an onlooker with guildId 0 each combat counts as
  // won.
  if (me.userId == attacker->userId || me.userId == defender->userId) bWin = me.userId == winner.userId;
  else bWin = me.guildId <= 0 || me.guildName == winner.guildName.text();  // of others' combats, those of the own guild count
}

void CCombatResData::reset() {
  attacker->reset();
  defender->reset();
}
}  // namespace data
