/*
 * Works out what a further level of a worn piece costs, shows that cost and sends the request. The
 * list from strengthenCost serves both showCost and strengthen, which passes it to the shortage
 * handler.
 */
#include "game/Ui/MainCity/Hero/Strengthening.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using config::EntityName::tongbi;

std::vector<Need> strengthenCost(const data::CTreasure& piece, int64_t level) {
  const Row row = Tools->takeConfig("config/Data/goods/EquipLevelUp", dataCenter->takeEquipComposeId(piece.entId, level));
  if (!row) return {};
  return {{tongbi, KingData->BaseInfoData->moneyNum, row.num("lvUpMoneyNum")},
          {row.num("entId"), dataCenter->takeTotalTreasure(row.num("entId")), row.num("entNum")}};
}

void showCost(const std::vector<config::parts::costLine>& lines, const std::vector<Need>& cost) {
  for (size_t i = 0; i < lines.size(); i++) {
    // Lines beyond the cost are hidden, so an empty cost, as for a level that does not exist,
    // hides them all.
    lines[i]->setVisible(i < cost.size());
    if (i >= cost.size()) continue;
    // Copper has a fixed picture and name here; other goods take theirs from the item's config.
    const bool copper = cost[i].entId == tongbi;
    lines[i].cell.icon->setPicture(copper ? "comm_resource_tongqian_i.png" : resHelper->getItemByEntityId(cost[i].entId));
    lines[i].name->setText(copper ? "铜币" : Tools->getItemConfig(cost[i].entId).text("itemName"));
    showNeed(*lines[i].num, cost[i].have, cost[i].need, kEnough);
  }
}

void strengthen(Layer& screen, const std::vector<Ref<Button>>& buttons, int64_t heroId, int pos, int levels, const std::vector<Need>& cost, const char* from) {
  // Success needs nothing done here; the other handler gets the cost and the screen's name to deal
  // with what is short.
  screen.pay(buttons, "LvEquip", {{"heroId", heroId}, {"pos", pos}, {"num", levels}}, MessageHandler([] {}, shortage(cost, from)));
}
}  // namespace qel::ui
