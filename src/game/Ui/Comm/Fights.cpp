/*
 * Starts the various kinds of fights through one path. Each public function builds a request and a
 * context for the result window, then fight() sends it through the asker's pay() and, on the
 * reply, either opens the result directly or enters the combat. The context begins with the king's
 * level and honour taken before the request goes out, so the result can be compared with them.
 */
#include "game/Ui/Comm/Fights.h"

#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
/// What every result window wants to know: the king as he was before.
Value before() {
  const auto& king = *KingData->BaseInfoData;
  return {{"preUserLv", int64_t(king.usrLv)}, {"preHonor", int64_t(king.honor)}};
}

/// Sends the request and shows the fight; `context` gets the reply.
void fight(Layer& asker, Button& button, const char* request, const Value& body, bool skips, const std::function<Value(const Value& reply)>& context,
           const Fought& then) {
  // Captures by value: context and then are references to the caller's objects, which may be gone
  // when the reply arrives.
  asker.pay(button, request, body, [=](const CSockMessage& message) {
    const Value reply = message.body;
    const auto id = reply["combatId"].text();
    const Value stars = reply.has("starNum") ? reply["starNum"] : Value();  // of a stage
    if (skips) Logic->showCombatResult(id, context(reply), stars);
    else Logic->enterCombat(id, context(reply), stars);
    // Runs as soon as Logic has been called, with the whole reply; it isn't tied to the end of the
    // fight.
    if (then) then(reply);
  });
}

// Any text counts as set, even "0"; only an empty one means off.
bool isSet(const char* key) { return !storage().text(key).empty(); }
}  // namespace

bool skipsStages() { return isSet(UD_JUMP_FIGHT_ANIMI_RISK); }
bool skipsFloors() { return isSet(UD_JUMP_FIGHT_ANIMI_TOWER); }

void fightStage(Layer& asker, Button& button, const StageFight& stage, const Fought& then) {
  const Row row = Tools->takeConfig("config/Data/main/riskscene", stage.stageId);
  const auto known = WarData->RiskData->guanQiaList.get(stage.stageId);
  Value context = before();
  // Read before the fight, as winning may change the stars. A stage that isn't in the list, or has
  // 0 stars, counts as never won.
  context.set("bEverWin", known && known->star > 0);
  context.set("normalOrSpecial", row["type"]);
  context.set("successlimits", stage.successlimits);
  context.set("risksceneitem", Value{{"Id", row["Id"]}, {"map", row["map"]}});
  // The lambda owns a copy of the context and adds what only the reply knows, hence mutable.
  fight(asker, button, "RiskCombat", {{"pid", stage.chapterId}, {"guanQiaId", stage.stageId}}, skipsStages(), [context](const Value& reply) mutable {
    context.set("rewardData", reply["rwd"]);
    context.set("type", reply["type"]);
    return context;
  }, then);
}

void fightFloor(Layer& asker, Button& button, bool everWon, const Fought& then) {
  Value context = before();
  context.set("bEverWin", everWon);
  fight(asker, button, "PkCombat", {}, skipsFloors(), [context](const Value& reply) mutable {
    context.set("rewardData", reply["rwd"]);
    return context;
  }, then);
}

void fightInstance(Layer& asker, Button& button, const InstanceFight& stage, const Fought& then) {
  const Value body{{"actTypeRiskId", stage.typeId}, {"npcHeroId", stage.npcHeroId}, {"actRiskId", stage.stageId}};
  // These fights have no setting to skip them, and their context takes nothing from the reply, so
  // it holds only the earlier level and honour.
  fight(asker, button, "PKActRisk", body, false, [context = before()](const Value&) { return context; }, then);
}

void fightForPiece(Layer& asker, Button& button, const PieceFight& piece, const Fought& then) {
  // Never skipped either, but here the reward from the reply is passed on to the result.
  fight(asker, button, "ArmPieceParentRiskPk", {{"parentId", piece.parentId}, {"pos", piece.pos}}, false, [context = before()](const Value& reply) mutable {
    context.set("rewardData", reply["rwd"]);
    return context;
  }, then);
}
}  // namespace qel::ui
