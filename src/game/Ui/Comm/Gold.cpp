#include "game/Ui/Comm/Gold.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
bool hasGold(Layer& asker, int64_t price) {
  if (KingData->BaseInfoData->cash >= price) return true;
  const auto recharge = [&asker](bool yes) {
    if (!yes) return;
    if (auto screen = makeCityScreen(cityScreen("Recharge"))) putOver(&asker, screen.take());
  };
  CConfirmDialog::create({.text = "元宝不足,是否充值?", .callback = recharge, .parent = &asker});
  return false;
}
}  // namespace qel::ui
