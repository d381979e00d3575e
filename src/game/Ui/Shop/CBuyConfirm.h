#pragma once
#include "game/Ui/Shop/SlotCost.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/shopBuyLayer.h"

namespace qel::ui {
/// Shows the goods of one slot of the item shops with their price, and reports the purchase if the player can pay.
class CBuyConfirm : public Screen<PopWnd, config::layers::shopBuyLayer> {
 public:
  CBuyConfirm(const data::CShopGoods& goods, int64_t shopId, std::function<void()> buy);
  void OnBtnClick(Button& sender) override;
  /// Whether these are the goods it asks about, at the price that it shows.
  bool isAbout(const data::CShopGoods& goods) const;
  int pos() const { return goods_.pos; }

 private:
  const data::CShopGoods goods_;
  const int64_t shopId_;
  const std::function<void()> buy_;
};
}  // namespace qel::ui
