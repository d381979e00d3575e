// The ingot shop.
#include "standin/Requests.h"

namespace {
/// What he bought today.
struct Bought {
  Rows items{"shopId"};
  KEPT(items)
  /// The rows stay: the client keeps the count of what a list doesn't name.
  void renew() {
    for (auto& [id, item] : items) item.set("num", 0);
  }
};

/// The day's n-th purchase has the n-th price, all further ones the last.
int64_t priceOf(const Row& offer, int64_t bought, int64_t num) {
  const auto prices = offer.ids("prices");
  int64_t sum = 0;
  for (auto n = bought; n < bought + num; ++n) sum += prices.at(std::min(size_t(n), prices.size() - 1));
  return sum;
}

const Area shop([] {
  atMidnight(&Bought::renew);
  on("GetUserShopItem", [](Player& me, const Value&) { return Value{{"items", me.of<Bought>().items.list()}}; });
  on("BuyItem", [](Player& me, const Value& ask) {
    const auto offer = tables.takeConfig("config/Data/goods/ShopItemAND", ask["shopId"]);
    const auto num = ask["num"].num(), limit = int64_t(offer.ids("maxNum").size());
    if (!offer || num < 1) throw Refusal(1000);
    auto& items = me.of<Bought>().items;
    auto& bought = items.get(ask["shopId"].num()).isNothing() ? items.add({{"shopId", ask["shopId"]}, {"num", 0}}) : items[ask["shopId"]];
    const auto vip = me.user["vipLv"].num();
    if (vip < limit && bought["num"].num() + num > offer.ids("maxNum")[size_t(vip)]) throw Refusal("今日购买次数已用完！");
    me.pay(ent::yuanbao, priceOf(offer, bought["num"].num(), num));
    me.gain(offer["itemId"], num);
    raise(bought, "num", num);
    return Value{{"shopId", ask["shopId"]}, {"num", num}};
  });
});
}  // namespace
