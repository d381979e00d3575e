#include "game/Ui/War/CGVGFortressInfoRecord.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/FortressWindows.h"

namespace qel::ui {
CGVGFortressInfoRecord::CGVGFortressInfoRecord() : Screen([](auto& window) { window.setTouchRemove(false); }) { hidesByMask(*ui.maskPanel, *this); }

void CGVGFortressInfoRecord::show(const CGVGFortress& fortress) {
  setVisible(true);
  auto& panel = ui.bkgPanel;
  showFortress(panel.titlePanel, panel.fortressHead, fortress);

  const int64_t me = KingData->BaseInfoData->userId;
  const auto& records = fortress.data->records;
  panel.none_tip->setVisible(records.size() == 0);
  rows_.fill(records.size(), [&](auto& row, size_t i) {
    const auto& fight = *records[records.size() - 1 - i];
    const auto fill = [&](auto& side, bool attacker) {
      const bool mine = (attacker ? fight.atkUserId : fight.defUserId) == me;
      side.bkg_ME->setVisible(mine);
      side.bkg_else->setVisible(!mine);
      side.iconbkg.icon->setPicture(resHelper->getHeadRectPic((attacker ? fight.atkIcon : fight.defIcon).text()));
      side.namebkg.country->setPicture(resHelper->getCountryIconById(attacker ? fight.atkCountryId : fight.defCountryId));
      side.namebkg.name->setText(attacker ? fight.atkUserName : fight.defUserName);
      side.HPBarbkg.HPBar->setPercent(float(attacker ? fight.atkArmyPercent : fight.defArmyPercent));
    };
    const bool attackerWon = fight.winUserId == fight.atkUserId;
    fill(row.killerPanel, attackerWon);
    fill(row.killedPanel, !attackerWon);
    row.killCount->setVisible(false);
    row.review_btn->setVisible(fight.atkUserId == me || fight.defUserId == me);
    row.review_btn->onClick([id = fight.combatId.text()] {
      if (GVGCommander) GVGCommander->combat().replay(id);
    });
  });
}
}  // namespace qel::ui
