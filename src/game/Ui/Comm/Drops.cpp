/*
 * Reads a drop pack into entries with a ready-made count text and shows them on item cells, one
 * per cell in order; entries beyond the last cell aren't shown.
 */
#include "game/Ui/Comm/Drops.h"

#include "engine/widgets/Text.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
std::vector<Drop> dropsOf(int64_t packId) {
  std::vector<Drop> drops;
  for (auto& row : Tools->takeDrokPack(packId)) {
    const auto least = row.text("minValue"), most = row.text("maxVal");
    drops.push_back({row.num("dropentId"), least == most ? least : least + "~" + most});
  }
  return drops;
}

void showDrop(Node& cell, const Drop& drop) {
  // The cell is loaded with a count of 1, because the real one may be a range such as "5~8" and is
  // written below as text.
  Tools->loadItemAndTips(cell, drop.entId, 1);
  if (const auto num = dynamic_cast<Text*>(cell.child("num"))) {
    num->setVisible(true);
    num->setText(drop.count);
  }
}

void showDrops(const std::vector<Ref<Node>>& cells, const std::vector<Drop>& drops) {
  for (size_t i = 0; i < cells.size(); i++) {
    cells[i]->setVisible(i < drops.size());
    if (i < drops.size()) showDrop(*cells[i], drops[i]);
  }
}
}  // namespace qel::ui
