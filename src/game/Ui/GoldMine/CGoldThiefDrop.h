/*
 * Lists a brigand kind's drops, one row per occasion, with the title from one config table and the
 * awards from the brigand's own row.
 */
#pragma once
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_ThiefDrop_info_Layer.h"

namespace qel::ui {
/// What a kind of brigands drops for the first attack, for a victory and so on.
class CGoldThiefDrop : public Screen<PopWnd, config::ui::goldMine::Golden_ThiefDrop_info_Layer> {
 public:
  CGoldThiefDrop(const Row& brigand, const std::string& campName) {
    // Each name is looked up in both tables, as a title and as a drop id, so a new occasion needs
    // its column in both. Their order here is the order of the rows.
    constexpr ColumnName columns[] = {"firstAtkDropId", "allDropId", "winAtkDropId", "lastAtkDropId", "overDropId"};
    const Row titles = Tools->takeConfig("config/Data/battle/goldawarddesc", 1);
    const auto& panel = ui.bkgPanel.drop_Panel;
    ui.bkgPanel.army_name->setText(brigand.text("lv") + "级" + campName);
    for (auto& column : columns) {
      const auto row = panel.drop_ListView->append(panel.drop_ListView_cell);
      row.titlebkg.title->setText(titles.text(column));
      showThings({row.btn1, row.btn2, row.btn3, row.btn4}, awardsOf(brigand.num(column)));
    }
  }
};
}  // namespace qel::ui
