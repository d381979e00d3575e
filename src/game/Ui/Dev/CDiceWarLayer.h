#pragma once
#include <map>
#include <vector>

#include "engine/widgets/Text.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/diceWar.h"

namespace qel::ui {
/// Shows developers the templates of maps of cities on hexagons, as far as the table "dicemaptemplate" comes along.
class CDiceWarLayer : public Screen<PopWnd, config::layers::diceWar> {
 public:
  CDiceWarLayer();
  void OnBtnClick(Button& sender) override;
  /// Draws a template; one that the table lacks changes nothing.
  void loadMap(int64_t id);

  /// A template as its table has it: "cell:city;..." and "city,linked city,...;...".
  struct Map {
    std::map<int, std::vector<int>> cities, linkCities;
    int cityOf(int cell) const;
    /// The sides of cells that have a border, each {cell, side}; linked cities share theirs.
    std::vector<std::pair<int, int>> borders() const;
  };
  static Map read(const std::string& cellStatus, const std::string& linkStatus);

 private:
  class Cells;
  void tapped(const Touch& touch);

  Ref<Cells> cells_;
};
}  // namespace qel::ui
