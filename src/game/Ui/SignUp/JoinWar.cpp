/*
 * Opens the window for a side and the one for a troop over the owner and keeps a reference to
 * each. While one is open, another request for it is dropped along with its arguments.
 */
#include "game/Ui/SignUp/JoinWar.h"

#include "game/Tools/Levels.h"

namespace qel::ui {
void JoinWar::chooseSide(const signup::War& war, CWWHelper::Then then) {
  if (!wwhelper) wwhelper = owner_.add(::make<CWWHelper>(war, std::move(then)), Level::Window);
}

void JoinWar::chooseTroop(int64_t cityId, int group, bool beApply, Done done) {
  if (!SelectArmy) SelectArmy = owner_.add(::make<CSelectArmy>(cityId, group, beApply, std::move(done)), Level::Window);
}

void JoinWar::halfwayApply(const signup::War& war, const signup::Place& place) {
  if (place.group) return chooseTroop(war.cityId, place.group);
  // The city's id is copied, as `war` need not live until the player picks.
  chooseSide(war, {.go = [this, cityId = war.cityId](int group) { chooseTroop(cityId, group); }});
}

void JoinWar::close() {
  if (wwhelper) wwhelper->remove();
  if (SelectArmy) SelectArmy->remove();
}
}  // namespace qel::ui
