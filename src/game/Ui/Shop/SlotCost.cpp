/*
 * Works out what a shop slot costs, in which currency, and how much of it the player holds. of()
 * fills all three values once, so a SlotCost is a snapshot: after a purchase it has to be built
 * anew before enough() is asked.
 */
#include "game/Ui/Shop/SlotCost.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Prices.h"
#include "game/config/EntityName.h"

namespace qel::ui {
SlotCost SlotCost::of(int64_t shopId, const data::CShopGoods& goods) {
  SlotCost cost;
  cost.currency = shopId == SilverShop ? Silver : shopId == GoldMineShop ? Gold : goods.row.num("costType");
  // Slots of the silver and gold-mine shops have a list of prices, and the next one depends on the
  // number of earlier purchases; the other two have a single price.
  cost.price = shopId == HeroSoulShop ? goods.row.num("costNum")
               : shopId == NobleShop  ? goods.row.num("price")
                                      : nextPrice(goods.row.ids("price"), purchasesOf(goods));
  const auto& king = *KingData->BaseInfoData;
  // An unknown currency yields -1, so enough() is false even at a price of 0.
  cost.have = cost.currency == HeroSouls ? KingData->BagData->getItemNumByEntId(config::EntityName::jianghun)
              : cost.currency == Ingots  ? int64_t(king.cash)
              : cost.currency == Silver  ? int64_t(king.junGong)
              : cost.currency == Gold    ? int64_t(king.userGoldNum)
                                         : -1;
  return cost;
}

std::string SlotCost::icon() const { return currency == Gold ? "comm_resource_gold.png" : resHelper->getCostIconByCostType(currency); }

void SlotCost::tellShortage() const {
  if (currency == HeroSouls) CItemFromDialog::create({.entId = config::EntityName::jianghun, .from = "CMysteryShop"});
  if (currency == Ingots) CSystemTips::create("元宝不足");
  if (currency == Silver) CSystemTips::create("银币不足，参与封地和国战活动可获得银币");
  if (currency == Gold) CSystemTips::create("金矿不足，金矿采集可获得金矿");
}

// With a limit of 5 and 2 left, 3 were bought; without leftNum it counts as none.
int64_t purchasesOf(const data::CShopGoods& goods) { return goods.leftNum.given() ? goods.row.num("buyLimit") - goods.leftNum : 0; }
}  // namespace qel::ui
