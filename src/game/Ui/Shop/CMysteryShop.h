#pragma once
#include "game/Ui/Shop/CBuyConfirm.h"
#include "game/Ui/Shop/Goods.h"
#include "layouts/layers/Mystery_shop.h"

namespace qel::ui {
/// Four shops whose goods the server draws: for hero souls, silver, gold, and for nobles.
class CMysteryShop : public Screen<HideMainUIPopWnd, config::layers::Mystery_shop> {
 public:
  /// `args` says whether the header bar shows resources, or [that, the tab: "wuhun", "yinbi", "gold" or "vip"].
  explicit CMysteryShop(const Value& args = {});
  void enter() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

 private:
  /// How the shops differ, beside their look.
  struct Shop {
    int64_t id;
    std::string_view tab;
    const char *view, *buy, *refresh;
    const char* refreshPrices;  // the list of what a refresh costs
    const char* renewed;        // said when midnight brings new goods
  };
  static const Shop shops[4];
  using Panel = config::parts::shopList;

  void choose(size_t shop);
  void askView();
  const std::vector<data::CShopGoods>& goods() const;
  void refreshUI();
  void refreshHeroSouls();
  void refreshSpecial();
  void refreshList(Panel& panel, Rows<Panel::goodsListCell_t>& columns, const std::string& currency, int64_t held);
  void refreshBlessing();
  void refreshCoolDown();
  void onSecond();
  void askToBuy(int slot);
  void buy(int pos);
  void renew();
  /// What can't be pressed while something is being paid.
  std::vector<Ref<Button>> payButtons() const;

  Rows<Panel::goodsListCell_t> silver_{ui.bkgPanel.Panel_2_yinbi.goodsList, ui.bkgPanel.Panel_2_yinbi.goodsListCell},
      gold_{ui.bkgPanel.Panel_3_gold.goodsList, ui.bkgPanel.Panel_3_gold.goodsListCell},
      noble_{ui.bkgPanel.Panel_3_VIP.goodsList, ui.bkgPanel.Panel_3_VIP.goodsListCell};
  size_t shown_ = 0;         // the shop's place in `shops`
  int64_t midnight_ = 0;     // when the goods change, as a server time
  std::vector<Ref<Button>> slots_;  // by their places
  Ref<CBuyConfirm> confirm_;
};
}  // namespace qel::ui
