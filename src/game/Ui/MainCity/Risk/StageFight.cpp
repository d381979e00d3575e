/*
 * Carries what was true before a fight over to the moment its reply arrives, and then opens the
 * fight or its result with both in one context. The object has to be made before the reply changes
 * the king's data.
 */
#include "game/Ui/MainCity/Risk/StageFight.h"

#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
// Copies level and honor now, since KingData may hold the new values by the time show runs.
StageFight::StageFight(const Row& stage, bool everWon)
    : stage(stage), everWon(everWon), usrLv(KingData->BaseInfoData->usrLv), honor(KingData->BaseInfoData->honor) {}

bool StageFight::show(const Value& reply) const {
  Value limits = Value::list();
  for (int64_t id : stage.ids("limits")) limits.push(id);
  const Value context{{"rewardData", reply["rwd"]}, {"type", reply["type"]}, {"normalOrSpecial", stage.num("type")}, {"bEverWin", everWon},
                      {"preUserLv", usrLv}, {"preHonor", honor}, {"pid", stage.num("parentId")}, {"guanQiaId", stage.num("Id")},
                      {"successlimits", limits}, {"risksceneitem", {{"Id", stage.num("Id")}, {"name", stage.text("name")}, {"map", stage.num("map")}}}};
  // Any stored text under this key skips the fight itself.
  const bool onlyResult = !storage().text(UD_JUMP_FIGHT_ANIMI_RISK).empty();
  if (onlyResult) Logic->showCombatResult(reply["combatId"].text(), context, reply["starNum"]);
  else Logic->enterCombat(reply["combatId"].text(), context, reply["starNum"]);
  return onlyResult;
}
}  // namespace qel::ui
