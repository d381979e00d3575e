#pragma once
#include <optional>

#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainBuilding_uplevel_Layer.h"

namespace qel::ui {
/// Starts the upgrade of a building: what the next level brings, needs and costs, and which builder does it.
class CBuildingUpgradeLayer : public Screen<PopWndWithTopPanel, config::layers::MainBuilding_uplevel_Layer> {
 public:
  /// For the player's building of that entity; nothing if he has none.
  static Created<Layer> create(const Value& entId);
  explicit CBuildingUpgradeLayer(CityQueries::Building building);

  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

 private:
  void refreshUpgradeInfo();
  void refreshEffect();
  void refreshLimit();
  void refreshCost();
  void refreshBuilder();
  void refreshBuilderSelect();
  void upgrade();

  CityQueries::Building buildingData;
  std::vector<BuilderQueries::Builder> data;
  std::optional<size_t> curSelect;
  Need cost_{.need = 0};  // as shown
};
}  // namespace qel::ui
