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
  std::vector<GoodsCell> cells_;
};
}  // namespace qel::ui
