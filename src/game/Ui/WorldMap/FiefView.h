#pragma once
#include <map>

#include "game/Tools/EffectLoader.h"
#include "layouts/ui/worldMap/WW_ALL_map_fief_Node.h"

namespace qel::ui {
/// The cities of the world map as places of fiefs: who governs each, and whether the player may challenge there.
class FiefView {
 public:
  FiefView(Node& map, std::function<void(int64_t cityId)> onCity);
  void setVisible(bool on) { ui->setVisible(on); }
  void refresh();

 private:
  void showFlag(int64_t cityId, int64_t country);

  config::ui::worldMap::WW_ALL_map_fief_Node ui;
  std::map<int64_t, std::pair<int64_t, EffectHandle>> flags_;  // country and flag by city
};
}  // namespace qel::ui
