#pragma once
#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/UiBase/Parts.h"

/// A hero's army stands in a line of three: a basic one and the two kinds that it can become.
namespace qel::ui {
inline Row armyRow(int64_t armyEntId) { return Tools->takeConfig("config/Data/battle/Army", armyEntId); }
/// Pictures and words for a step of the line that this army belongs to.
inline Row armyKind(const Row& army, int step) {
  return Tools->takeConfig("config/Data/battle/Armycatalog", army.text("armyType") + "_" + std::to_string(step));
}
/// The step, 1 to 3, on which an army stands in its line; 0 for none.
inline int stepOf(const Row& army, int64_t armyEntId) {
  const auto line = army.ids("parentEntId");
  const auto found = std::find(line.begin(), line.end(), armyEntId);
  return found == line.end() ? 0 : int(found - line.begin()) + 1;
}

/// Shows what it costs to leave an army for the next, on a panel with `item1` and `num`.
template <class Panel> void showArmyCost(Panel& panel, const Row& army) {
  panel.item1->setVisible(true);
  panel.num->setVisible(true);
  Tools->loadItemAndTips(*panel.item1, army.num("costItemId"));
  showNeed(*panel.num, KingData->BagData->getItemNumByEntId(army.num("costItemId")), army.num("costItemNum"), kEnough);
}
}  // namespace qel::ui
