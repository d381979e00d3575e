#pragma once
#include <optional>

#include "game/Data/CDataCenter.h"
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
  void onRefused(int64_t code);

  CityQueries::Building buildingData;
  std::vector<BuilderQueries::Builder> data;
  std::optional<size_t> curSelect;
  struct {
    int64_t entId = 0, have = 0, need = 0;
  } cost_;  // as shown
};
}  // namespace qel::ui
