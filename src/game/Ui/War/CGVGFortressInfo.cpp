#include "game/Ui/War/CGVGFortressInfo.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/FortressWindows.h"

namespace qel::ui {
void CGVGFortressInfo::show(const CGVGFortress& fortress) {
  const auto& data = *fortress.data;
  auto& panel = ui.bkgPanel;
  panel.titlebkg.title->setText(fortress.name());
  auto& units = panel.playerListPanel;
  units.playerListPanel->clear();
  const CGVGSoldier* first = nullptr;
  for (const int64_t userId : data.userIds) {
    const auto soldier = GVGCommander->getSoldierByUserid(userId);
    if (!soldier) continue;
    if (!first) first = soldier;
    const auto merit = meritOf(*soldier->data);
    const auto row = units.playerListPanel->append(units.unitcell);
    row.name->setText(soldier->data->userName);
    row.power->setText(std::to_string(soldier->data->power));
    row.count_type->setText(merit.word);
    row.count->setText(std::to_string(merit.num));
  }
  auto& fights = panel.diaryListPanel;
  fights.diaryListPanel->clear();
  for (auto fight = data.records.rbegin(); fight != data.records.rend(); ++fight) {
    const auto& one = **fight;
    const bool attackerWon = one.winUserId == one.atkUserId;
    const auto row = fights.diaryListPanel->append(fights.diarycell);
    const auto fill = [&one](auto& side, bool attacker) {
      side.country->setPicture(resHelper->getCountryIconById(attacker ? one.atkCountryId : one.defCountryId));
      side.name->setText(attacker ? one.atkUserName : one.defUserName);
    };
    fill(row.killer_Panel, attackerWon);
    fill(row.deader_Panel, !attackerWon);
    const int64_t me = KingData->BaseInfoData->userId;
    row.replay->setVisible(one.atkUserId == me || one.defUserId == me);
    row.replay->onClick([id = one.combatId.text()] {
      if (GVGCommander) GVGCommander->combat().replay(id);
    });
  }
  auto& info = panel.messagePanel;
  info.resoucePanel->setVisible(data.maxFood > 0);
  info.resoucePanel.pic.num_now->setText(std::to_string(data.food));
  info.resoucePanel.pic.num_max->setText("/" + std::to_string(data.maxFood));
  info.resoucePanel.LoadingBarbkg.LoadingBar->setPercent(percentOf(double(data.food), double(data.maxFood)));
  info.country1_count->setVisible(first != nullptr);
  if (first) info.country1_count.country->setPicture(resHelper->getCountryIconById(first->data->countryId));
  info.country1_count.count->setText(std::to_string(data.userIds.size()));
  info.effctPanel.test->setText(first && first->data->group != data.group ? "攻城中。。" : "占据中。。");
}

void CGVGFortressInfo::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.close_btn == &sender) setVisible(false);
}
}  // namespace qel::ui
