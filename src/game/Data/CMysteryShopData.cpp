/*
 * Turns the drawn slots of a shop into goods ready to be shown, joining each slot with its goods
 * row and with the hero or item table. Both records rebuild their shown list whole, the hero-soul
 * shop with the fixed id 1 and the other with `shopId`, which must therefore be set first. A
 * purchase changes its slot, rebuilds, and triggers last, so that listeners find the new state.
 */
#include "game/Data/CMysteryShopData.h"

#include "game/Tools/Tools.h"

namespace data {
namespace {
const Table* goodsTable(int64_t shopId) {
  switch (shopId) {
    case 1: return &qel::Tools->requireConfig("config/Data/goods/mysticshopitem");
    case 2: return &qel::Tools->requireConfig("config/Data/goods/silvershopitem");
    case 3: return &qel::Tools->requireConfig("config/Data/goods/goldmineshopitem");
    case 4: return &qel::Tools->requireConfig("config/Data/goods/vipshopitem");
    default: return nullptr;
  }
}

/// The slots as they are shown, without those that the shop's table doesn't know.
std::vector<CShopGoods> goodsOf(int64_t shopId, const ListOf<CShopItem>& slots) {
  std::vector<CShopGoods> all;
  const auto table = goodsTable(shopId);
  for (size_t i = 0; table && i < slots.size(); i++) {
    auto& slot = *slots[i];
    const auto row = (*table)[slot.shopItemId];
    if (!row) continue;
    // `pos` is the slot's own index, so a skipped slot leaves a gap: if slot 1 is unknown, the
    // goods carry 0 and 2.
    auto& goods = all.emplace_back(CShopGoods{int(i), slot.shopItemId, slot.status, slot.leftNum, row});
    const auto group = row.has("groupId") ? row.num("groupId") : 0;
    // Group 2 means a hero in every shop, group 1 only in shop 1; all else, rows without a group
    // too, is an item.
    if (group == 2 || (group == 1 && shopId == 1)) {
      const auto hero = qel::Tools->takeConfig("config/Data/hero/SysHero", row["itemId"]);
      goods.itemName = hero.text("name");
      goods.iconPath = hero.text("card");
      goods.picPath = hero.text("picPath");
      goods.color = hero.num("evaluate");
    } else {
      const auto item = qel::Tools->getItemConfig(row.num("itemId"));
      goods.itemName = item.text("itemName");
      goods.itemDesc = item.text("itemDesc");
      goods.iconPath = item.text("iconPath");
      goods.color = item.num("color");
      goods.instCur = item.num("instCur");
    }
  }
  return all;
}
}  // namespace

void CMysteryShop::onParsed(int) { config.shopItemList = goodsOf(1, shopItemList); }

void CMysteryShopData::onParsed(int) { config.shopItemList = goodsOf(shopId, shopItemList); }

void CMysteryShopData::update(const Value& body, int msgId) {
  const int64_t bought = msgId == 10800 ? 2 : msgId == 10804 ? 4 : 3;
  // A negative position turns into a huge one here and fails the range check.
  const auto pos = size_t(body["pos"].num());
  if (shopId == bought && body.has("pos") && pos < shopItemList.size()) {  // a late answer finds the slots of another shop
    auto& slot = *shopItemList[pos];
    slot.status = 1;
    if (slot.leftNum.given()) slot.leftNum -= 1;
  }
  onParsed();
  trigger(msgId, body);
}
}  // namespace data
