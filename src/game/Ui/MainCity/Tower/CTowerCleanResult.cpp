/*
 * Lays out what a sweep brought from one reward table: the king's experience, then the items in
 * list rows of six buttons. It is built once, in the constructor; nothing here redraws it.
 */
#include "game/Ui/MainCity/Tower/CTowerCleanResult.h"

#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"

namespace qel::ui {
CTowerCleanResult::CTowerCleanResult(const Value& rwd) {
  constexpr size_t kInRow = 6;
  auto& panel = ui.infoPanel;
  panel.EXPgiftPanel.kingEXP->setText("+" + std::to_string(rwd["usrExp"].num()));
  const auto& items = rwd["items"].items();
  // Eight items give a row of 6 and a row of 2; without items the list gets no row.
  for (size_t i = 0; i < items.size(); i += kInRow) {
    Awards row;
    for (size_t k = i; k < std::min(i + kInRow, items.size()); k++) row.push_back({items[k]["entId"].num(), items[k]["num"].num()});
    const auto cell = panel.gift_Item_ListView->append(panel.gift_Item_ListViewcell);
    showThings({cell.btn1, cell.btn2, cell.btn3, cell.btn4, cell.btn5, cell.btn6}, row);
  }
  tellsGains(*this);
}

/// The king's new level lies over it.
void CTowerCleanResult::enter() { tellKingsRise(); }

void CTowerCleanResult::OnBtnClick(Button& sender) {
  if (ui.infoPanel.btn == &sender) remove();
}
}  // namespace qel::ui
