/*
 * Fills the window at a soldier's death and closes it by itself once he may return. The
 * constructor reads the victor through GVGCommander, writes the return time into the player's own
 * soldier data and starts a ticker that measures against that shared value. The replay button
 * leads to the recorded duel and closes the window as well.
 */
#include "game/Ui/War/CGVGBeKilled.h"

#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCommander.h"

namespace qel::ui {
CGVGBeKilled::CGVGBeKilled(const Value& death) : data_(death) {
  constexpr int64_t kRevival = 10000;  // from now on, whatever the server said
  auto& panel = ui.bkgPanel;
  const bool inDuel = data_["type"].num() == GVG::DeadType::PLAYER;
  panel.killerPanel->setVisible(inDuel);
  panel.killByTower_Panel->setVisible(!inDuel);
  if (const auto killer = GVGCommander->getSoldierByUserid(data_["winUserId"].num()); killer && inDuel) {
    panel.killerPanel.namebkg.name->setText(killer->data->userName);
    panel.killerPanel.headPicbkg.pic->setPicture(resHelper->getHeadPic(killer->data->icon.text()));
    panel.killerPanel.powerbkg.power->setText("战斗力：" + std::to_string(killer->data->power));
  }
  if (const auto me = GVGCommander->getSoldierMe()) me->data->reliveCd = Tools->getTime() + kRevival;
  continue_([this](int64_t now) {
    const auto me = GVGCommander ? GVGCommander->getSoldierMe() : nullptr;
    // Without a commander or an own soldier this becomes 0, so the window goes. 9999 ms still show
    // as 9.
    const int64_t left = me ? std::max<int64_t>(0, me->data->reliveCd - now) : 0;
    ui.bkgPanel.reborn->setText(std::to_string(left / 1000));
    if (left == 0) remove();
  }, GVG::COUNT_DOWN_INTERVAL_TIME);
}

void CGVGBeKilled::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.killerPanel.rePlay_btn != &sender) return;
  if (const std::string id = data_["record"]["combatId"].text(); !id.empty()) Logic->gvgEnterCombat(id);
  remove();
}
}  // namespace qel::ui
