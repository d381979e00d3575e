/*
 * Answers shop questions by joining rows of the goods tables with the player's own data. Lookups
 * by item go through offer(), and a purchase limit comes from the row it finds plus the noble
 * level.
 */
#include "game/Data/ShopRules.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/Hooks.h"

bool ShopRules::mayUnpackDropPack(int64_t entId) const {
  const auto item = qel::Tools->getItemConfig(entId);
  return item.num("type") == 8 && item.num("childType") != 88;
}

const Table& ShopRules::shopConfig() const {
  return qel::Tools->requireConfig(qel::Tools->isIOSPlat() ? TableName("config/Data/goods/ShopItemIOS") : "config/Data/goods/ShopItemAND");
}

// The first entry wins if two sell the same item; whoever holds a certain entry asks buyTimesOf()
// with it.
Row ShopRules::offer(int64_t itemId) const {
  for (auto row : shopConfig())
    if (row.num("itemId") == itemId) return row;
  return {};
}

int64_t ShopRules::takeShopId(int64_t itemId) const { return offer(itemId).num("id"); }

std::vector<int64_t> ShopRules::takeShopItemPrices(int64_t itemId) const { return offer(itemId).ids("prices"); }

ShopRules::BuyTimes ShopRules::buyTimesOf(const Row& row) const {
  const auto held = qel::ModelData->ShopData->items.get(row.num("id"));
  const auto limits = row.ids("maxNum");
  const auto vipLv = size_t(qel::KingData->BaseInfoData->vipLv);
  // The level indexes `maxNum` from 0: with {1, 2, 3}, level 2 may buy 3 times and level 3 has no
  // limit.
  return {held ? int64_t(held->num) : 0, vipLv < limits.size() ? std::optional(limits[vipLv]) : std::nullopt};
}

// With 8 hours, 16:00 UTC of day 0 is 57600000 + 28800000 = 86400000 ms, thus day 1.
int64_t ShopRules::getDayFrom1970(std::optional<int64_t> ms, int tzHours) const { return (ms.value_or(qel::Tools->getTime()) + tzHours * 3600000) / 86400000; }

ShopRules::MonthCard ShopRules::isMonthCardValid(int cardType) const {
  const auto card = data::hooks::monthCard(cardType);
  if (card.isNothing()) return {};
  const auto today = getDayFrom1970();
  MonthCard answer{.valid = true, .claimedToday = today <= getDayFrom1970(card["gainTime"].num())};
  if (cardType == 1) {
    const auto end = getDayFrom1970(card["endTime"].num());
    // The day of the end no longer counts: with end 105, day 103 leaves 2 days and day 105 has no
    // card.
    if (!card.has("startTime") || !card.has("endTime") || end <= today) return {};
    answer.daysLeft = end - today;
  }
  return answer;
}
