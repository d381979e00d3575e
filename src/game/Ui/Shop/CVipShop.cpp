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
  for (const int answer : {10134, 10136}) ModelData->VipData->connect(answer, [this] { refreshList(); }, sigPairs);
}

void CVipShop::enter() { sendProtocol("GetVipView", Value::table()); }

void CVipShop::choose(Kind kind) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  chooseTab(std::array<Ref<Button>, 2>{tabs.btn_everydaybuy, tabs.btn_specialbuy}, kind == Daily ? 0 : 1);
  type = kind;
  refreshList();
  ui.bkgPanel.ListView->jumpTo(0);
}

void CVipShop::refreshList() {
  const auto& vip = *ModelData->VipData->vipinfo;
  const int64_t bought = type == Daily ? vip.everyReward : vip.unfreeReward;
  auto& list = *ui.bkgPanel.ListView;
  const bool anew = buyButtons_.empty();
  for (const Row level : Tools->requireConfig("config/Data/main/VipLv")) {
    const int64_t id = level.num("Id");
    using Cell = std::decay_t<decltype(ui.bkgPanel.ListViewcell)>;
    const Cell row = anew ? list.append(ui.bkgPanel.ListViewcell) : bound::as<Cell>(*list.row(size_t(id - 1)));
    if (anew) buyButtons_.push_back(row.buy_btn);
    const auto& items = row.itemPanel;
    showAwards({items.goods1, items.goods2, items.goods3, items.goods4, items.goods5}, awardsOf(type == Daily ? level.num("everyDropId") : level.num("unfreeDropId"), true));
    row.title.lv->setText(std::to_string(id));
    row.formerprice->setText(type == Daily ? level.text("preCost2") : level.text("preCost1"));
    row.saleprice->setText(type == Daily ? level.text("everyDropCost") : level.text("dropCost"));
    const bool sold = bought >> (id - 1) & 1;
    row.buy_btn->setVisible(!sold);
    row.sell_out->setVisible(sold);
  }
}

void CVipShop::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  if (panel.Button_Close == &sender) return remove();
  if (panel.tagPanel.btn_everydaybuy == &sender) return choose(Daily);
  if (panel.tagPanel.btn_specialbuy == &sender) return choose(Special);
  for (size_t i = 0; i < buyButtons_.size(); i++)
    if (buyButtons_[i] == &sender) pay(sender, "BuyVipReward", {{"type", type}, {"vipLv", int64_t(i) + 1}});
}
}  // namespace qel::ui
