#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/Shop/Goods.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/Shop.h"

namespace qel::ui {
/// The city's general store: things for ingots, with a limit a day and prices that rise.
class CMainSceneShopLayer : public Screen<HideMainUIPopWnd, config::layers::Shop> {
 public:
  CMainSceneShopLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  enum Tab { Interior, Military };
  void choose(Tab tab);
  void refreshList();

  std::vector<Row> goods_[2];  // by tab
  Tab tab_ = Interior;
  Rows<config::layers::Shop::bkgPanel_t::goodsListCell_t> columns_{ui.bkgPanel.goodsList, ui.bkgPanel.goodsListCell};
  std::vector<Ref<Button>> cells_;  // by goods
};
}  // namespace qel::ui
