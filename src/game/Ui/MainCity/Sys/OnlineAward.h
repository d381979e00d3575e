#pragma once
#include "game/Ui/UiBase/Layer.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/ui/sys/Tipman_main_Layer.h"

namespace qel::ui {
/// The rewards for time online, on a panel of the advisor's window: the next one counts down and is claimed.
class OnlineAward {
 public:
  using Layout = decltype(config::ui::sys::Tipman_main_Layer::bkgPanel_t::online_Panel);
  OnlineAward(Layer& host, const Layout& ui) : host_(host), ui(ui), rows_(ui.CD_ListView, ui.CD_ListView_cell) {}
  void enter();
  void exit() { ui->setVisible(false); }
  /// Takes the press of a claim button.
  void OnBtnClick(Button& sender);

 private:
  Layer& host_;
  Layout ui;
  Rows<config::parts::awardRow> rows_;
};
}  // namespace qel::ui
