#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/ui/sys/Tipman_main_Layer.h"

namespace qel::ui {
/// The advisor's articles: five kinds, each a list of which one is read.
class StrategyPanel {
 public:
  using Layout = decltype(config::ui::sys::Tipman_main_Layer::bkgPanel_t::strategy_Panel);
  explicit StrategyPanel(const Layout& ui);
  void enter();
  void exit() { ui->setVisible(false); }
  void OnBtnClick(Button& sender);

 private:
  void choose(size_t tab);
  void read(size_t article);

  Layout ui;
  Rows<Layout::choose_panel_t::passage_btn_t> places_;
  std::vector<Ref<Button>> tabs_;
  size_t tab_ = 0, article_ = 0;
  std::vector<Row> articles_;  // of the tab
};
}  // namespace qel::ui
