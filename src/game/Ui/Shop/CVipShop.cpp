/*
 * Lists one pack for each row of the VipLv table, daily or special according to the chosen tab.
 * Opening the window and the start of a new day send GetVipView, and events 10134 and 10136 redraw
 * the list from vipinfo. Both kinds are drawn by refreshList(), which picks the columns and the
 * bit mask by type.
 */
#include "game/Ui/Shop/CVipShop.h"

#include "game/Data/CModelData.h"
#include "game/Data/CVipData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
CVipShop::CVipShop() {
  const auto& tabs = ui.bkgPanel.tagPanel;
  chooseTab(std::array<Ref<Button>, 2>{tabs.btn_everydaybuy, tabs.btn_specialbuy}, 0);
  eachDay([this] { enter(); });
  for (const int answer : {10134, 10136}) ModelData->VipData->connect(answer, [this] { refreshList(); }, sigPairs);
}

void CVipShop::enter() { sendProtocol("GetVipView", Value::table()); }

void CVipShop::choose(Kind kind) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  chooseTab(std::array<Ref<Button>, 2>{tabs.btn_everydaybuy, tabs.btn_specialbuy}, kind == Daily ? 0 : 1);
  // The exchange stores the new kind and returns the old one, so this asks the server again when
  // the open tab is pressed once more. A real change of tab needs no request, since vipinfo holds
  // both masks.
  if (std::exchange(type, kind) == kind) enter();  // what it asked for had failed
  refreshList();
  ui.bkgPanel.ListView->jumpTo(0);
}

void CVipShop::refreshList() {
  const auto& vip = *ModelData->VipData->vipinfo;
  const int64_t bought = type == Daily ? vip.everyReward : vip.unfreeReward;
  const auto& table = Tools->requireConfig("config/Data/main/VipLv");
  levels_.fill(table.size(), [&](auto& row, size_t i) {
    const Row level = table.at(i);
    const auto& items = row.itemPanel;
    const int64_t pack = type == Daily ? level.num("everyDropId") : level.num("unfreeDropId");
    showAwards({items.goods1, items.goods2, items.goods3, items.goods4, items.goods5}, awardsOf(pack, true));
    row.title.lv->setText(level.text("Id"));
    row.formerprice->setText(type == Daily ? level.text("preCost2") : level.text("preCost1"));
    row.saleprice->setText(type == Daily ? level.text("everyDropCost") : level.text("dropCost"));
    // Row i has bit i: with bought at 6, binary 110, the second and third rows are sold out and
    // the first can be bought.
    const bool sold = bought >> i & 1;
    row.buy_btn->setVisible(!sold);
    row.sell_out->setVisible(sold);
  });
}

void CVipShop::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  if (panel.Button_Close == &sender) return remove();
  if (panel.tagPanel.btn_everydaybuy == &sender) return choose(Daily);
  if (panel.tagPanel.btn_specialbuy == &sender) return choose(Special);
  // The row's place gives the level, so the table must list its levels in order from 1. The values
  // of Kind go to the server as they are.
  for (size_t i = 0; i < levels_.size(); i++)
    if (levels_[i].buy_btn == &sender) pay(sender, "BuyVipReward", {{"type", type}, {"vipLv", int64_t(i) + 1}});
}
}  // namespace qel::ui
