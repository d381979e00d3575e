#pragma once
#include "game/Ui/GoldMine/CTileManager.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_goldInfo_Layer.h"

namespace qel::ui {
/// Beside a touched point without a base: what it is, and what can be done there, be it to build, to fetch a charm or to refill an army.
class GoldenInfoLayer : public Screen<PopWnd, config::ui::goldMine::Golden_goldInfo_Layer> {
 public:
  GoldenInfoLayer(Vec2 touch, const CTileData& tile);
  void OnBtnClick(Button& sender) override;

 private:
  bool isGround() const;
  void showBuilding();
  void build();
  void march();
  bool checkClash() const;
  void clearCD();
  const CTileData tileData;
};
}  // namespace qel::ui
