#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_items_Layer.h"

namespace qel::ui {
/// Uses the gold mine's items: conscription orders refill the armies in the base, march orders bring army orders.
class CGoldItemLayer : public Screen<PopWnd, config::ui::goldMine::Golden_items_Layer> {
 public:
  CGoldItemLayer();

 private:
  void refresh();
  void press(size_t row);
  void use(size_t row);
  std::vector<decltype(ui.bkgPanel.itemListViewcell)> rows_;
};
}  // namespace qel::ui
