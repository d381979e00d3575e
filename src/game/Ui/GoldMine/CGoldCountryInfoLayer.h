#pragma once
#include "game/Ui/GoldMine/GoldGuards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_CountryArmyInfo_Layer.h"

namespace qel::ui {
/// A country's camp: the own country's to be helped, another one's to be attacked. One that is rebuilt only shows how long.
class CGoldCountryInfoLayer : public Screen<PopWnd, config::ui::goldMine::Golden_CountryArmyInfo_Layer> {
 public:
  explicit CGoldCountryInfoLayer(gold::User camp);
  void OnBtnClick(Button& sender) override;

 private:
  void showRange(int frame);
  void march();
  const gold::User data_;
  GoldGuards guards_;
};
}  // namespace qel::ui
