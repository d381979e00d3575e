#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldMap_Layer.h"

namespace qel::ui {
/// The map of the war cities in the lesson about the war: who holds them, and the city that the player takes.
class CWorldMapGVGGuide : public Screen<Layer, config::ui::gvgCombat::WorldMap_Layer> {
 public:
  CWorldMapGVGGuide();
  void OnBtnClick(Button& sender) override;

 private:
  struct City {
    config::parts::guideCity ui;
    int64_t countryId = 0;  // who holds it, 0 for nobody
  };
  City& city(int64_t id) { return citys_[size_t(id - 1)]; }
  void refresh();
  void tint(int64_t countryId, Color color);
  void changeOwner();

  std::array<City, 21> citys_;
  std::vector<std::pair<std::pair<int, int>, Ref<Node>>> lines_;  // the roads between cities
  int64_t target_ = 0;
};
}  // namespace qel::ui
