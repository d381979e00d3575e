#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_armyOP_Layer.h"

namespace qel::ui {
class CPlayerTroop;

/// Speeds up a marching army of the player, calls it back, or brings it home at once.
class CPlayerTroopOperaLayer : public Screen<PopWnd, config::ui::goldMine::Golden_armyOP_Layer> {
 public:
  explicit CPlayerTroopOperaLayer(const CPlayerTroop& troop);
  void OnBtnClick(Button& sender) override;

 private:
  const int64_t pos_;
  bool goesHome_ = false;
};
}  // namespace qel::ui
