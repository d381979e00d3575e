#pragma once
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/goldGuards.h"

namespace qel::ui {
/// Fills the card of an army with its owner, its type and its share of his power.
void showArmy(const config::parts::goldCard& card, const data::CGoldMineUserData& owner, int64_t armyType);

/// The half of a window about a foreign base that has the player's own armies there, to be called back. It slides out from behind the
/// other half, and back once none is left.
class GoldGuards {
 public:
  GoldGuards(Layer& window, const config::parts::goldGuards& panel, const Ref<Node>& other) : window_(window), ui(panel), other_(other) {}
  void show(const data::CGoldMineUserData& host);

 private:
  void recall(int row, int64_t pos);
  void playAniEnter();
  Layer& window_;
  config::parts::goldGuards ui;
  const Ref<Node> other_;
  int countMyArmy_ = 0;
};
}  // namespace qel::ui
