#pragma once
#include <functional>
#include <map>

#include "game/Ui/Comm/Troop.h"
#include "layouts/parts/troopGrid.h"

namespace qel::ui {
/// Shows a troop on the part `troopGrid` and lets the player move it: a figure is dragged to a free place, or onto another
/// one to exchange the two.
class TroopGrid {
 public:
  /// Makes the figure of a hero; a standing one with name and army unless the screen has its own.
  using Figure = std::function<std::unique_ptr<Node>(int64_t heroId)>;
  TroopGrid(const config::parts::troopGrid& ui, Troop& troop, Figure figure = standing);
  static std::unique_ptr<Node> standing(int64_t heroId);

  /// Draws the troop, after somebody else has changed it.
  void refresh();
  /// Called when the player has moved a figure.
  std::function<void()> onMove;
  /// Called when he let one go outside of the nine cells; without it the hero stays.
  std::function<void(int64_t heroId)> onThrow;
  /// A dragged figure isn't seen over this node.
  Ref<Node> hiddenOver;

 private:
  bool drag(int64_t heroId, TouchPhase phase, const Touch& touch);
  void drop(int64_t heroId, Vec2 world);
  Vec2 home(int cell) const;

  config::parts::troopGrid ui;
  Troop& troop_;
  Figure make_;
  std::map<int64_t, Ref<Node>> figures_;  // by hero
};
}  // namespace qel::ui
