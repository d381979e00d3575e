/*
 * Leads to a player's base, or calls the guild to somebody. Somebody found in the open area is
 * settled at once, by a jump or a tip; otherwise the server is asked where he is. A false from go
 * can therefore also mean that the question is still on its way.
 */
#include "game/Ui/GoldMine/GoldVisit.h"

#include "engine/Format.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/GoldMine/GoldRules.h"

namespace qel::ui {
bool GoldVisit::go(Layer& window, Button& button) const {
  if (const auto user = gold::user(userId)) {
    // gold::user searches only the open area, so a different goldMineId means that he has moved
    // here since.
    const bool here = goldMineId == GoldMineWarData->goldMineId;
    if (here) eventManager->sendEvent("jumpToBase", user->pointId.value());
    else CSystemTips::create(moved);
    return here;
  }
  // Copies the whole visit, because the reply comes after go has returned.
  window.pay(button, "CheckUserInGold", {{"goldMineId", goldMineId}, {"userId", userId}}, [*this, &window](const CSockMessage& reply) {
    if (!reply.body["isIn"].truthy()) return void(CSystemTips::create(gone));
    const Value there{{"goldMineId", reply.body["goldMineId"]}, {"userId", reply.body["userId"]}};
    // Outside any area there is nothing to leave, so no question is asked.
    if (!gold::isInside()) return Logic->enterGoldWar(there);
    const auto answer = [there](bool yes) {
      if (yes) Logic->enterGoldWarFromGold(there);
    };
    CConfirmDialog::create({.text = format(question.c_str(), gold::areaName(goldMineId).c_str()), .callback = answer, .parent = &window});
  });
  return false;
}

void callGuild(Layer& window, Button& button, GuildCall call, int64_t targetId) {
  window.pay(button, "GoldInvoteGuild", {{"inviteType", int(call)}, {"goldMineId", GoldMineWarData->goldMineId.value()}, {"targetId", targetId}},
             [](const CSockMessage&) { CSystemTips::create("号召成功"); });
}
}  // namespace qel::ui
