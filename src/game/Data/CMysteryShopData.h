#pragma once
#include "game/Data/CShopData.h"
#include "game/Tools/Table.h"

namespace data {
/// Goods that a shop offers, ready to be shown.
struct CShopGoods {
  int pos;  // the place in the shop counted from 0, which a purchase names
  Int shopItemId, status, leftNum;
  Row row;  // of the shop's goods table
  std::string itemName, itemDesc, iconPath, picPath;
  int64_t color = 0, instCur = 0;
};

/// The hero-soul shop (1).
struct CMysteryShop : Record<CMysteryShop> {
  ListOf<CShopItem> shopItemList{this, "shopItemList"};
  INTS(shopId, itemCnt)
  INTS(cd, luck)     // end of the cool-down of refreshing; the blessing points
  INTS(isFullLuck)   // there only while the special goods are offered
  void init() override { isFullLuck.reset(); }
  void onParsed(int msgId) override;
  struct {
    std::vector<CShopGoods> shopItemList;
  } config;
};

struct CUserItem : Record<CUserItem> {
  INTS(shopItemId, buyNum)
};

/// The shops whose goods the server draws: the one viewed last of silver (2), gold-mine (3) and noble shop (4), and
/// the hero-soul shop.
struct CMysteryShopData : Record<CMysteryShopData> {
  One<CMysteryShop> shop{this, "shop"};
  Keyed<CUserItem> userItemList{this, "userItemList", "shopItemId"}, userGoldItemList{this, "userGoldItemList", "shopItemId"};
  ListOf<CShopItem> shopItemList{this, "shopItemList"};
  INTS(refreshNum)
  Int shopId;  // set by whoever has the message parsed, for the body doesn't tell
  CMysteryShopData() { announces({10144, 10146, 10148, 10150, 10798, 10800, 10802, 10804, 10806, 10824, 10826, 11010, 11012}); }
  void init() override { forget({&shop}); }
  void onParsed(int msgId = 0) override;
  /// Marks the goods at the body's `pos` as bought.
  void update(const Value& body, int msgId);
  struct {
    std::vector<CShopGoods> shopItemList;
  } config;
};
}  // namespace data
