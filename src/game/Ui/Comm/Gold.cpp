/*
 * Compares the player's ingots with a price and offers to recharge when they fall short; nothing
 * is spent here.
 */
#include "game/Ui/Comm/Gold.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Shop/RechargeLayer.h"

namespace qel::ui {
bool hasGold(Layer& asker, int64_t price) {
  if (KingData->BaseInfoData->cash >= price) return true;
  const auto recharge = [&asker](bool yes) {
    if (yes) RechargeLayer::openOn(asker);
  };
  CConfirmDialog::create({.text = "元宝不足,是否充值?", .callback = recharge, .parent = &asker});
  // Returned whatever he answers, so the caller has to be asked again after a recharge.
  return false;
}
}  // namespace qel::ui
