/*
 * Lists claimed rewards, one row for each beaten challenger with its gifts beside it. Everything
 * is built once in the constructor from the reply's award list.
 */
#include "game/Ui/MainCity/GodEquip/CSweepGift.h"

#include "game/Tools/ItemTips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/UiBase/FitRows.h"

namespace qel::ui::godEquip {
CSweepGift::CSweepGift(int64_t chapter, const Value& awards) {
  ui.bkgPanel.titlePanel.title->setText("第" + Tools->getStrByNum(int(chapter)) + "章");
  for (auto& award : awards.items()) {
    auto row = ui.bkgPanel.listView->append(ui.bkgPanel.listViewcell);
    showChallenger(row.hero, award["riskId"].num());
    const auto& gifts = award["rwdList"].items();
    // A row has five places: with three gifts the last two are hidden, and a sixth gift would not
    // be shown.
    for (size_t i = 0; i < 5; i++) {
      auto& cell = row.btnPanel(int(i) + 1);
      cell->setVisible(i < gifts.size());
      if (i >= gifts.size()) continue;
      const int64_t entId = gifts[i]["entId"].num(), num = gifts[i]["num"].num();
      // An id with a row in armpiece is a piece; otherwise it is drawn as an item.
      const bool piece = bool(Tools->takeConfig("config/Data/main/armpiece", entId));
      cell.piece->setVisible(piece);
      cell.item->setVisible(!piece);
      if (!piece) {
        Tools->loadItemAndTips(*cell.item, entId, num);
        continue;
      }
      showPiece(cell.piece, entId, {}, num);
      tips::onPiece(*cell.piece, entId, num, false);
    }
  }
  fitRows(*ui.bkgPanel, *ui.bkgPanel.listView);
  tellsGains(*this);
}
}  // namespace qel::ui::godEquip
