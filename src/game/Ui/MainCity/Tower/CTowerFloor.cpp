/*
 * Writes one row of five floors: their numbers, the mark on the best one and the friends' heads.
 */
#include "game/Ui/MainCity/Tower/CTowerFloor.h"

#include "game/Ui/MainCity/Tower/CTowerHeadView.h"

namespace qel::ui {
CTowerFloor::CTowerFloor(CTowerLayer& tower, Row row, int number, const Ref<Node>& mark) {
  const int64_t rows = (tower.totalStage() + kFloors - 1) / kFloors;
  for (int i = 1; i <= kFloors; i++) {
    // Row 3 holds floors 11 to 15.
    const int64_t floor = kFloors * (number - 1) + i;
    auto& place = row.floor(i);
    place.floorbkg.num->setText(std::to_string(floor));
    if (floor == tower.towerInfo["topStageId"].num()) {
      const auto here = place->add(bound::copy(*mark));
      here->setPosition(place.floorbkg->position());
    }
    const auto friends = tower.getFriends(floor);
    // Places 1 to 3 tell to the right, 4 and 5 to the left; the top two rows spread downward.
    if (!friends.empty()) place.playerPanel->add(make<CTowerHeadView>(friends, Vec2{i <= 3 ? 1.f : -1.f, number > rows - 2 ? -1.f : 1.f}));
  }
}
}  // namespace qel::ui
