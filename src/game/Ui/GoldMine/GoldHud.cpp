#include "game/Ui/GoldMine/GoldHud.h"

#include "game/Tools/SceneManager.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"

namespace qel::ui {
void GoldHud::refreshUI() { layer_.refreshMinimapColor(); }
void GoldHud::OnBtnClick(Button& sender) {
  if (ui_.cleanPanel.backPanel.back_btn == &sender) SceneManager->popSceneWithLoading();
}
}  // namespace qel::ui
