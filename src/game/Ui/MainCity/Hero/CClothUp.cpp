/*
 * Shows the cost of the next level for the piece worn in the chosen slot, and hands presses to
 * `strengthen` along with that cost.
 */
#include "game/Ui/MainCity/Hero/CClothUp.h"

#include "game/Ui/MainCity/Hero/Strengthening.h"

namespace qel::ui {
CClothUp::CClothUp() {
  listen("ResChanged", [this] {  // copper may be bought meanwhile
    if (visible()) DoData();
  });
}

bool CClothUp::DoData() {
  const auto hero = windows().hero();
  const auto worn = hero ? data::wornAt(hero->heroEquips, windows().pos()) : nullptr;
  if (!worn) return false;
  cost_ = strengthenCost(*worn, worn->level + 1);
  // When the next level has no cost, that of the present one is shown: if level 21 gives nothing,
  // the panel keeps showing level 20.
  if (cost_.empty()) cost_ = strengthenCost(*worn, worn->level);
  showCost({ui.infoPanel.itemPanel.item1, ui.infoPanel.itemPanel.item2}, cost_);
  return true;
}

void CClothUp::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btnPanel;
  // Ten levels are asked for by `btn_10` alone; other senders but the back button count as one.
  if (ui.infoPanel.backbtn == &sender) windows().go(SideWindows::Info);
  else strengthen(*this, {buttons.btn_1, buttons.btn_10}, windows().heroId(), windows().pos(), buttons.btn_10 == &sender ? 10 : 1, cost_, "CClothUp");
}
}  // namespace qel::ui
