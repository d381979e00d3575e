#pragma once
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_ThiefArmyInfo_Layer.h"

namespace qel::ui {
/// A brigands' camp: how many of its armies are fit, when it leaves, what it drops, and the ways to attack it.
class CGoldThiefInfoLayer : public Screen<PopWnd, config::ui::goldMine::Golden_ThiefArmyInfo_Layer> {
 public:
  explicit CGoldThiefInfoLayer(gold::User camp);
  void OnBtnClick(Button& sender) override;

 private:
  void countArmies();
  void attack();
  const gold::User camp_;
  const Row config_;
};
}  // namespace qel::ui
