/*
 * Shows two tabs of goods from the config, with today's price for the next piece, and opens the
 * windows for buying, for the noble shop and for the limited sale. The goods are sorted into tabs
 * once, in the constructor; signals and events later only redraw the cells through refreshList.
 * The position of a cell in cells_ is that of its goods in the shown tab, by which a press finds
 * what to buy.
 */
#include "game/Ui/Shop/CMainSceneShopLayer.h"

#include <algorithm>

#include "game/Data/CModelData.h"
#include "game/Data/CShopData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ShopOffer.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/CMainSceneShopBuyUILayer.h"
#include "game/Ui/Shop/CVipShop.h"
#include "game/Ui/Shop/LimitSaleLayer.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("MainSceneShopLayer", plain<CMainSceneShopLayer>); });

CMainSceneShopLayer::CMainSceneShopLayer() {
  constexpr int kInterior = 11, kMilitary = 13;
  for (const Row entry : Tools->requireConfig("config/Data/goods/ShopItemIOS")) {
    if (entry.num("catagory") == kInterior) goods_[Interior].push_back(entry);
    if (entry.num("catagory") == kMilitary) goods_[Military].push_back(entry);
  }
  // Stable, so that goods with the same sortId keep the order of the config.
  for (auto& list : goods_) std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) { return a.num("sortId") < b.num("sortId"); });
  for (const int answer : {10064, 10066}) ModelData->ShopData->connect(answer, [this] { refreshList(); }, sigPairs);
  listen("BaseInfoUpdate", [this] { refreshList(); });  // a higher noble may buy more
  // Last, as it draws from the lists that were filled and sorted above.
  choose(Interior);
}

// The request has no handler; the redraws come by the signals and the event connected in the
// constructor.
void CMainSceneShopLayer::enter() { sendProtocol("GetUserShopItem", Value::table()); }

void CMainSceneShopLayer::choose(Tab tab) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  tab_ = tab;
  chooseTab(std::array<Ref<Button>, 2>{tabs.btn_interior, tabs.btn_military}, tab);
  refreshList();
  // Kept out of refreshList, so that a redraw in the same tab doesn't jump back to the start.
  ui.bkgPanel.goodsList->jumpTo(0);
}

void CMainSceneShopLayer::refreshList() {
  auto& panel = ui.bkgPanel;
  cells_.clear();
  fillPairs(columns_, goods_[tab_].size(), [&](const GoodsCell& cell, size_t i) {
    const auto offer = ShopOffer::ofEntry(goods_[tab_][i]);
    // Goods without a daily limit have no value here, which isn't equal to 0, so they don't count
    // as sold out.
    const bool soldOut = offer.left() == 0;
    cells_.push_back(cell);
    showGoods(
        cell, {.entId = offer.entId, .currency = soldOut ? "" : "comm_yuanbao.png", .price = soldOut ? "售罄" : std::to_string(offer.cost(1).value_or(0))});
  });
  showMore(*panel.goodsList, *panel.left_arrow, *panel.right_arrow);
}

void CMainSceneShopLayer::OnBtnClick(Button& sender) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  if (tabs.btn_interior == &sender) return choose(Interior);
  if (tabs.btn_military == &sender) return choose(Military);
  if (tabs.btn_VIP == &sender) {
    if (!opened<CVipShop>(*this)) add(make<CVipShop>(), Level::Window);
  } else if (tabs.btn_time == &sender) {
    const auto& sale = Logic->discountShopStatus;
    // Before the status is known a press does nothing; 0 brings the tip and 1 the window.
    if (sale.given() && sale == 0) CSystemTips::create("限时特惠活动未开启！");
    if (sale == 1 && !opened<LimitSaleLayer>(*this)) add(make<LimitSaleLayer>(), Level::Window);
  }
  for (size_t i = 0; i < cells_.size(); i++)
    if (cells_[i] == &sender && !opened<CMainSceneShopBuyUILayer>(*this)) add(make<CMainSceneShopBuyUILayer>(goods_[tab_][i]));
}
}  // namespace qel::ui
