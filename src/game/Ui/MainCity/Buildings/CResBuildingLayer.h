#pragma once
#include "game/Data/CityQueries.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/resBuildingLayer.h"

namespace qel::ui {
/// Sawmill, market and academy on one panel of plain numbers. Nothing in the game opens it.
class CResBuildingLayer : public Screen<Layer, config::layers::resBuildingLayer> {
 public:
  CResBuildingLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  void upgrade(Button& button, int64_t entId);
  void upgradeTech(Button& button);
};
}  // namespace qel::ui
