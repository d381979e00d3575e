#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_loading_Later.h"

namespace qel::ui {
/// Lies over a mining area while it is being drawn; its dots come one by one.
class CGoldLoadLayer : public Screen<Layer, config::ui::goldMine::Golden_loading_Later> {
 public:
  CGoldLoadLayer() {
    continue_([this](int step, int64_t) {
      for (int dot = 0; dot < 3; dot++) ui.wordPanel.word_(dot + 6)->setOpacity(dot < step / 8 % 4 ? 255 : 0);  // the words stand still
    }, 8);
  }
};
}  // namespace qel::ui
