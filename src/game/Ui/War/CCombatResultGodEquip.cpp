/*
 * Shows whether the fight was won and fills up to three reward cells, sorted by entId. The cells
 * belong to the win panel, so after a loss they stay out of sight although they are filled all the
 * same.
 */
#include "game/Ui/War/CCombatResultGodEquip.h"

#include <algorithm>

#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/War/CCombat.h"

namespace qel::ui {
CCombatResultGodEquip::CCombatResultGodEquip(const EndedCombat& ended) : Screen([](Screen& window) { window.setTouchRemove(false); }), ended_(ended) {
  ui.infoPanel.winPanel->setVisible(ended_.data->bWin);
  ui.infoPanel.losePanel->setVisible(!ended_.data->bWin);
  auto rewards = ended_.context()["rewardData"]["awardList"].items();
  // Stable, so rewards with the same entId keep the order in which they came.
  std::stable_sort(rewards.begin(), rewards.end(), [](auto& a, auto& b) { return a["entId"].num() < b["entId"].num(); });
  for (int i = 1; i <= 3; ++i) {
    auto& cell = ui.infoPanel.winPanel.item_panel.item_(i);
    // Cells count from 1 and rewards from 0. With two rewards the third cell is hidden; a fourth
    // reward gets no cell.
    cell->setVisible(i <= int(rewards.size()));
    if (i > int(rewards.size())) continue;
    const Value& reward = rewards[size_t(i) - 1];
    // A row in armpiece makes the reward a piece with stars: star 3 gives "★★★". Anything else is
    // loaded as an ordinary item and its star text is empty.
    const Row piece = Tools->takeConfig("config/Data/main/armpiece", reward["entId"]);
    if (piece) Tools->loadGoeItemAndTips(*cell.btn1, reward["entId"].num(), reward["num"].num());
    else Tools->loadItemAndTips(*cell.btn1, reward["entId"], reward["num"].num());
    std::string stars;
    for (int64_t star = 0; piece && star < piece.num("star"); ++star) stars += "★";
    cell.stars->setText(stars);
  }
  tellsGains(*this);
}

void CCombatResultGodEquip::enter() {
  if (soundLoader && ended_.data->bWin) soundLoader->playByKey("bg_win", true);
}

void CCombatResultGodEquip::exit() {
  if (soundLoader) soundLoader->stopMusic();
}

void CCombatResultGodEquip::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btn_Panel;
  ended_.press(*this, sender, {buttons.info_btn, buttons.replay_btn, buttons.back_btn});
}
}  // namespace qel::ui
