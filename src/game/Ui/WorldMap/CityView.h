#pragma once
#include <map>

#include "game/Tools/EffectLoader.h"
#include "layouts/ui/worldMap/WW_ALL_map.h"

namespace qel::ui {
/// The war cities on the world map: who holds each, its defence, where there is war, and which ones the player's country may attack.
class CityView {
 public:
  using Nodes = config::ui::worldMap::WW_ALL_map::bkgPanel_t::mapbkg_t::WW_Panel_t;
  CityView(Nodes& nodes, std::function<void(int64_t cityId)> onCity);

  /// Shows everything as the records have it.
  void refresh();
  /// Sets the player's marker on his city.
  void placeMarker(int64_t cityId);
  /// Leaves only the name of that city, without arrows and marker, or shows them all again.
  void single(int64_t cityId);
  void all();
  /// The middle of a city on the map.
  Vec2 place(int64_t cityId) const;
  /// Marks the name of one city, or of none.
  void setRedPoint(int64_t cityId);

 private:
  void refreshArrows();
  void refreshBattle(int64_t cityId, bool on);

  Nodes& ui;
  std::map<int64_t, config::parts::mapCity> cities_;
  std::map<int64_t, EffectHandle> battles_;
};
}  // namespace qel::ui
