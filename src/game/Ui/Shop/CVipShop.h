#pragma once
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/VIP_Shop.h"

namespace qel::ui {
/// A daily and a special pack for each noble level.
class CVipShop : public Screen<PopWndWithTopPanel, config::layers::VIP_Shop> {
 public:
  CVipShop();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  enum Kind { Daily = 1, Special = 2 };
  void choose(Kind kind);
  void refreshList();
  Kind type = Daily;
  Rows<config::layers::VIP_Shop::bkgPanel_t::ListViewcell_t> levels_{ui.bkgPanel.ListView, ui.bkgPanel.ListViewcell};
};
}  // namespace qel::ui
