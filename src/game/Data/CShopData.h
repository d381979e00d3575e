#pragma once
#include "game/Data/CData.h"

namespace data {
/// What the player did with a shop's goods. Of the item shop: bought `num` of `shopId` today. Of the shops whose goods
/// are drawn: `status` 1 once bought, `leftNum` purchases left.
struct CShopItem : Record<CShopItem> {
  INTS(shopId, num)
  INTS(shopItemId, status, leftNum)
  void init() override { forget(); }
};

/// How often the player bought each entry of the item shop today.
struct CShopData : Record<CShopData> {
  Keyed<CShopItem> items{this, "items", "shopId"};
  CShopData() { announces({10064, 10066, 99998}); }
  /// Takes the counts over (10064) or adds a purchase to them (10066).
  void parse(const Value& body, int msgId);
};
}  // namespace data
