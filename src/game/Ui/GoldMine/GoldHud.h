#pragma once
#include "layouts/ui/goldMine/Golden_UI_Layer.h"

class Button;

namespace qel::ui {
class CGoldMineLayer;

/// What lies over a mining area.
class GoldHud {
 public:
  GoldHud(CGoldMineLayer& layer, config::ui::goldMine::Golden_UI_Layer& ui) : layer_(layer), ui_(ui) {}
  void refreshOnce() {}
  void refreshUI();
  void checkEntry() {}
  void OnBtnClick(Button& sender);

 private:
  CGoldMineLayer& layer_;
  config::ui::goldMine::Golden_UI_Layer& ui_;
};
}  // namespace qel::ui
