#pragma once
#include "game/Ui/GoldMine/CTileManager.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_army_Layer.h"

namespace qel::ui {
/// Sends one of the player's three armies to a point of the map.
class CSelectArmyLayer : public Screen<PopWnd, config::ui::goldMine::Golden_army_Layer> {
 public:
  explicit CSelectArmyLayer(const CTileData& target);
  void OnBtnClick(Button& sender) override;

 private:
  double getArmyOutTime() const;
  void assignTroop(int64_t armyType);
  const CTileData target_;
};
}  // namespace qel::ui
