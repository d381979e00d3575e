/*
 * Asks whether to buy the goods of one shop slot. It keeps its own copy of the goods, so a new
 * shop list doesn't change what it shows; isAbout tells the owner whether the question still fits
 * that list.
 */
#include "game/Ui/Shop/CBuyConfirm.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
CBuyConfirm::CBuyConfirm(const data::CShopGoods& goods, int64_t shopId, std::function<void()> buy) : goods_(goods), shopId_(shopId), buy_(std::move(buy)) {
  auto& panel = ui.infoPanel;
  const int64_t entId = goods.row.num("itemId");
  panel.numPanel->setVisible(false);
  panel.num->setVisible(false);
  Tools->loadItem(*panel.icon, entId, {}, true);
  panel.icon->setPicture(resHelper->getItemColorPic72(goods.color));
  panel.name.info->setText(goods.itemName);
  panel.name.info->setTextColor(resHelper->getFontRgbByEvaluate(goods.color));
  panel.buyNum_mysteryShop.info->setText(goods.row.text("itemNum"));
  panel.desc->setText(goods.itemDesc);
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", goods.instCur);
  panel.own->setVisible(bool(hero));
  // Only goods whose instCur names a hero show this: 12 owned, with a soulNum of 30, reads
  // "12/30".
  if (hero) panel.own.info->setText(std::to_string(KingData->BagData->getItemNumByEntId(entId)) + "/" + hero.text("soulNum"));
  const auto cost = SlotCost::of(shopId, goods);
  panel.pricePanel.pic->setPicture(cost.icon());
  panel.pricePanel.info->setText(std::to_string(cost.price));
}

void CBuyConfirm::OnBtnClick(Button&) {
  // The cost is worked out again at the press; whether it can be paid or not, the window closes.
  const auto cost = SlotCost::of(shopId_, goods_);
  cost.enough() ? buy_() : cost.tellShortage();
  remove();
}

bool CBuyConfirm::isAbout(const data::CShopGoods& goods) const {
  // The same goods at another price, or with a status other than 0, no longer match.
  return goods.shopItemId == goods_.shopItemId && goods.status == 0 && SlotCost::of(shopId_, goods).price == SlotCost::of(shopId_, goods_).price;
}
}  // namespace qel::ui
