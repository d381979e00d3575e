#include "game/Ui/MainCity/Hero/CClothUp.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
CClothUp::CClothUp() {
  listen("ResChanged", [this] {  // copper may be bought meanwhile
    if (visible()) DoData();
  });
}

bool CClothUp::DoData() {
  const auto hero = windows().hero();
  const auto worn = hero ? data::wornAt(hero->heroEquips, windows().pos()) : nullptr;
  if (!worn) return false;
  const auto costOf = [&](int64_t level) { return Tools->takeConfig("config/Data/goods/EquipLevelUp", dataCenter->takeEquipComposeId(worn->entId, level)); };
  const Row next = costOf(worn->level + 1), cost = next ? next : costOf(worn->level);
  copper_ = {config::itemFrom::tongbi.entId, KingData->BaseInfoData->moneyNum, cost.num("lvUpMoneyNum")};
  material_ = {cost.num("entId"), KingData->BagData->getItemNumByEntId(cost.num("entId")), cost.num("entNum")};

  auto& items = ui.infoPanel.itemPanel;
  items.item1.cell.icon->setPicture("comm_resource_tongqian_i.png");
  items.item1.name->setText("铜币");
  showNeed(*items.item1.num, copper_.have, copper_.need, kEnough);
  items.item2->setVisible(bool(cost));
  if (!cost) return true;
  items.item2.cell.icon->setPicture(resHelper->getItemByEntityId(material_.entId));
  items.item2.name->setText(Tools->getItemConfig(material_.entId).text("itemName"));
  showNeed(*items.item2.num, material_.have, material_.need, kEnough);
  return true;
}

void CClothUp::OnBtnClick(Button& sender) {
  if (ui.infoPanel.backbtn == &sender) windows().go(SideWindows::Info);
  else doUpLevel(sender, ui.infoPanel.btnPanel.btn_10 == &sender ? 10 : 1);
}

void CClothUp::doUpLevel(Button& button, int count) {
  pay(button, 10087, {{"heroId", windows().heroId()}, {"pos", windows().pos()}, {"num", count}}, MessageHandler([] {}, [this](const CSockMessage& reply) {
        constexpr int64_t kShortage = 65536, kNoCopper = 1094;
        const int64_t code = reply.body["errCode"].num();
        if (code != kShortage && code != kNoCopper) return;
        const auto& copper = config::itemFrom::tongbi;
        if (copper_.have < copper_.need) CItemFromDialog::create({.entId = copper.entId, .title = copper.name, .from = "CClothUp"});
        else if (material_.have < material_.need) CItemFromDialog::create({.entId = material_.entId, .from = "CClothUp"});
      }));
}
}  // namespace qel::ui
