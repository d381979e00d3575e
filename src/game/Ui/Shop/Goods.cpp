/*
 * Draws goods into a shop cell, and keeps the arrows beside a scrolling list up to date.
 * showGoods() sets what is shown and what is hidden alike, so a cell can be filled again with
 * other goods.
 */
#include "game/Ui/Shop/Goods.h"

#include <algorithm>

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace qel::ui {
void showGoods(const GoodsCell& cell, const GoodsView& goods) {
  const auto [row, kind] = Tools->takeEntityConfig(goods.entId);
  const bool hero = kind == "SYS_HERO";
  const int64_t quality = hero ? row.num("evaluate") : row.num("color");
  cell.name->setText(hero ? row.text("name") : row.text("itemName"));
  cell.name->setTextColor(resHelper->getFontRgbByEvaluate(quality));
  Tools->loadItem(*cell.icon, goods.entId, goods.count, hero);
  // This follows loadItem() so that a hero's frame, chosen by evaluate, is set last.
  if (hero) cell.icon->setPictures(resHelper->getItemColorPic72(quality));
  cell.pricebkg.pic->setVisible(!goods.currency.empty());
  if (!goods.currency.empty()) cell.pricebkg.pic->setPicture(goods.currency);
  cell.pricebkg.price->setText(goods.price);
  cell.pricebkg.price->setTextColor(goods.payable ? config::Color::white : config::Color::red);
  // 10 tenths is the full price and shows no mark; 8 shows the mark with an 8.
  cell.discount->setVisible(goods.discount != 10);
  cell.discount.AtlasLabel_1->setText(std::to_string(goods.discount));
  cell.isINteam->setVisible(goods.inTeam);
  cell.sold->setVisible(goods.sold);
  cell->setTouchEnabled(!goods.sold);
}

void showMore(ListView& list, Node& toTheRight, Node& toTheLeft) {
  const auto show = [&list, right = Ref<Node>(&toTheRight), left = Ref<Node>(&toTheLeft)](ScrollEvent = {}) {
    constexpr float kHardly = 4;
    // An arrow needs more than 4 units left on its side: with a reach of 300 and an offset of 297,
    // the right one is already hidden.
    right->setVisible(list.reach().x - list.offset().x > kHardly);
    left->setVisible(list.offset().x > kHardly);
  };
  list.setScrollHandler(show);
  // Sets the arrows at once, before the list is first scrolled.
  show();
}
}  // namespace qel::ui
