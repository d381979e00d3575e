/*
 * Shows who won a fight between players and leads back to where the player came from. Details
 * leave the window open, a replay closes it, and the back button chooses its target by `way_`.
 */
#include "game/Ui/War/CCombatResultPVP.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/War/CCombat.h"

namespace qel::ui {
CCombatResultPVP::CCombatResultPVP(const EndedCombat& ended, Way way) : Screen([](Screen& window) { window.setTouchRemove(false); }), ended_(ended), way_(way) {
  ui.infoPanel.winPanel->setVisible(ended_.data->bWin);
  ui.infoPanel.losePanel->setVisible(!ended_.data->bWin);
  if (ended_.data->bWin) shine(*ui.infoPanel.winPanel.light);
}

void CCombatResultPVP::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btn_Panel;
  if (buttons.info_btn == &sender) ended_.showDetails();
  if (buttons.back_btn == &sender) clickBackBtn();
  if (buttons.replay_btn != &sender) return;
  // Comes before `remove`, as `ended_` is a member of this window.
  ended_.replay();
  remove();
}

void CCombatResultPVP::clickBackBtn() {
  constexpr int kWars = 10007;
  // While wars are shut, the way back is the one by which he came.
  const bool open = bool(dataCenter->checkFeatureUnlock(kWars));
  // A way whose condition fails falls through to the plain `leave`; for the gold mine isOutGold is
  // enough to do that.
  if (way_ == ToCountryWar && open) Logic->enterGVGBattle(0, true);
  else if (way_ == ToGoldMine && open && !KingData->isOutGold) Logic->enterGoldWar({}, true);
  else ended_.leave();
}
}  // namespace qel::ui
