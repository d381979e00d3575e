#pragma once
#include "game/Tools/EffectLoader.h"
#include "layouts/ui/worldMap/WW_ALL_map_gold_Node.h"

namespace qel::ui {
/// The gold-mine areas of the world map: how full each is, and where the player may go. A touch on one enters the contest.
class MineView {
 public:
  explicit MineView(Node& map);
  void setVisible(bool on) { ui->setVisible(on); }
  void refresh();
  /// Takes the figure away that stands over the player's own area.
  void leave() { mine_.remove(), mine_ = {}; }

  /// An area that the player's country may use.
  static bool GoldMineMayVisitable(int64_t area);
  /// The same with room left.
  static bool GoldMineBeVisitable(int64_t area);
  static bool goldFull(int64_t area);

 private:
  config::ui::worldMap::WW_ALL_map_gold_Node ui;
  EffectHandle mine_;
};
}  // namespace qel::ui
