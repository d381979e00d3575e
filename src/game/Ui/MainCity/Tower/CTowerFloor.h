#pragma once
#include "game/Ui/MainCity/Tower/CTowerLayer.h"

namespace qel::ui {
/// Fills a row of the tower's outer list: five floors with the friends on them, and the player's best one marked.
struct CTowerFloor {
  using Row = config::ui::City::PVEtower::infoPanel_t::leftPanel_t::floorListViewcell_t;
  static constexpr int kFloors = 5;
  /// Rows count from 1, the lowest.
  CTowerFloor(CTowerLayer& tower, Row row, int number, const Ref<Node>& mark);
};
}  // namespace qel::ui
