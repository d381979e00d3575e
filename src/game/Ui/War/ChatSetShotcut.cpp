/*
 * Fills one row per shout with its current text and gives each save button a handler that passes
 * the row's text to `save`, then shows a tip.
 */
#include "game/Ui/War/ChatSetShotcut.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
ChatSetShotcut::ChatSetShotcut(const std::array<std::string, 3>& shotcut, Save save) {
  for (size_t slot = 0; slot < shotcut.size(); slot++) {
    const auto& row = ui.bkgPanel.info(int(slot) + 1);
    row.bkg.TextField_1->setText(shotcut[slot]);
    row.save_btn->onClick([save, slot, field = row.bkg.TextField_1] {
      save(slot, field->text());
      CSystemTips::create("喊话" + std::to_string(slot + 1) + "已保存");
    });
  }
}
}  // namespace qel::ui
