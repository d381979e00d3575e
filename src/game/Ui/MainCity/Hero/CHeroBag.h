#pragma once
#include <map>

#include "game/Ui/MainCity/Hero/HeroChoice.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/heroBag_Layer.h"

namespace qel::ui {
/// Sells heroes who were never raised for hero souls, and lets others begin anew for all that was spent on them.
class CHeroBag : public Screen<PopWnd, config::ui::Hero::heroBag_Layer> {
 public:
  enum Tab { Reborn, Sell };
  explicit CHeroBag(Tab tab = Reborn);
  void enter() override { DoData(); }
  void OnBtnClick(Button& sender) override;

 private:
  void DoData();
  void showTab(Tab tab);
  void refreshSouls();
  void refreshReturns();
  void sell();
  void reborn();

  Tab tab_;
  HeroChoice sales_, rebirths_;
  std::map<int64_t, Value> previews_;  // by hero: what he gives back; nothing until the server has said so
  int list_ = 0;                       // counts the lists shown: a late preview belongs to an older one
  Rows<decltype(ui.infoPanel.rebornPanel.sellachievePanel.getItemListViewcell)> returns_;
};
}  // namespace qel::ui
