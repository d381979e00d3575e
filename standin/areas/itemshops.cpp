// The shops whose goods are drawn: for hero souls, silver, gold, and for nobles; and the sale of the hour.
#include <algorithm>

#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
/// One of the four shops: its goods, and how they are paid.
struct Kind {
  // Also the key of the shop's entry in ListShops, so no two kinds may share one.
  int64_t id;
  TableName table;
  ColumnName key;
  // The SysPara row that lists the prices of a day's refreshes. Null for hero souls, whose
  // refreshes cost waiting time instead.
  const char* refreshPrices;
  const char* currency;  // where the goods don't name one
};
const Kind kHeroSouls{1, "config/Data/goods/mysticshopitem", "shopItemId", nullptr, nullptr};
const Kind kSilver{2, "config/Data/goods/silvershopitem", "id", "SILVER_SHOP_FRESH_CASH", "junGong"};
const Kind kGold{3, "config/Data/goods/goldmineshopitem", "id", "GOLDMINE_SHOP_FRESH_CASH", "userGoldNum"};
const Kind kNoble{4, "config/Data/goods/vipshopitem", "id", "VIP_SHOP_FRESH_CASH", nullptr};

// Status 0 can be bought, 1 is sold. Goods without a buyLimit can be had once.
Value slotOf(const Kind& kind, const Row& goods) {
  return {{"shopItemId", goods.num(kind.key)}, {"status", 0}, {"leftNum", goods.has("buyLimit") ? goods.num("buyLimit") : 1}};
}

/// So many goods by chance from those that fit, none twice.
Value::List draw(World& world, const Kind& kind, size_t count, const std::function<bool(const Row&)>& fits, Value::List slots = {}) {
  // Each call starts from the whole table, so goods are kept apart within one call only; repeats
  // of earlier slots are up to the filter.
  std::vector<Row> all;
  for (auto goods : tables.requireConfig(kind.table))
    if (fits(goods)) all.push_back(goods);
  // If fewer goods fit than were asked for, the list just stays shorter.
  for (; count > 0 && !all.empty(); --count) {
    const auto place = all.begin() + world.chance(0, int64_t(all.size()) - 1);
    slots.push_back(slotOf(kind, *place));
    all.erase(place);
  }
  return slots;
}

// Any costType but 2 and 3 is paid in junGong, such as the 4 that the hero soul shop draws.
Key currencyOf(const Row& goods) {
  const auto cost = goods.num("costType");
  return cost == 2 ? Key(int64_t(ent::jianghun)) : cost == 3 ? Key(int64_t(ent::yuanbao)) : Key("junGong");
}

struct HeroSoulShop {
  Value::List slots;
  // cd is a moment in milliseconds, not a remaining time. luck climbs with each refresh up to
  // luckMax.
  int64_t cd = 0, luck = 0;
  bool special = false;
  KEPT(slots, cd, luck, special)
  explicit HeroSoulShop(Player& me) {
    fill(me);
    if (me.hasPast()) luck = 9910, slots[1].set("status", 1);  // nearly blessed; bought before
  }

  /// Eight fragments: of a hero in the troop, for ingots, for silver, and others; or two heroes and two items.
  void fill(Player& me) {
    auto& world = me.world;
    if (special) {
      slots.clear();
      for (const int group : {1, 2, 3, 4}) slots = draw(world, kHeroSouls, 1, [&](const Row& goods) { return goods.num("groupId") == group; }, slots);
      return;
    }
    const auto fragments = [](int cost) { return [=](const Row& goods) { return goods.num("groupId") == 0 && goods.num("costType") == cost; }; };
    const auto kind = me.heroes.size() ? me.heroes.begin()->second["sysHeroId"].num() : 0;
    const auto soul = tables.takeConfig("config/Data/hero/SysHero", kind).num("soulEntId");
    // Begins a new list. If nothing matches the first hero's soul, the last draw makes up for the
    // slot.
    slots = draw(world, kHeroSouls, 1, [&](const Row& goods) { return fragments(2)(goods) && goods.num("itemId") == soul; });
    for (const int cost : {3, 4, 3}) slots = draw(world, kHeroSouls, 1, fragments(cost), slots);
    // Compares items, not shopItemIds, so another row with the same thing is left out too. Goods
    // found within the last draw aren't compared with one another.
    const auto isNew = [&, there = slots](const Row& goods) {
      return std::none_of(
          there.begin(), there.end(), [&](auto& slot) { return tables.takeConfig(kHeroSouls.table, slot["shopItemId"])["itemId"] == goods["itemId"]; });
    };
    // Fills up to eight: 4 more if all the draws above succeeded, 5 if the first found nothing.
    slots = draw(world, kHeroSouls, 8 - slots.size(), [&](const Row& goods) { return fragments(2)(goods) && isNew(goods); }, slots);
  }

  /// What a full blessing has brought stays until he asks for other goods.
  void renew(Player& me) {
    // Only the goods change at midnight; luck and cd carry over.
    if (!special) fill(me);
  }

  Value view() const {
    Value shop{{"shopId", 1}, {"shopItemList", Value::list(slots)}, {"cd", cd}, {"luck", luck}};
    if (special) shop.set("isFullLuck", 1);
    return {{"shop", shop}};
  }
};

/// One of the others.
struct ListShop {
  Value::List slots;
  int64_t refreshNum = 0;
  KEPT(slots, refreshNum)

  void fill(World& world, const Kind& kind) {
    // Rows without a groupId count as ordinary. One of group 2 comes first, then 9 - 1 = 8 others,
    // or 9 if group 2 is empty.
    const auto group = [&](bool hero) { return [=](const Row& goods) { return (goods.has("groupId") && goods.num("groupId") == 2) == hero; }; };
    slots = draw(world, kind, 1, group(true));
    slots = draw(world, kind, 9 - slots.size(), group(false), slots);
  }
  Value view() const { return {{"shopItemList", Value::list(slots)}, {"refreshNum", refreshNum}}; }
};

struct ListShops {
  std::map<int64_t, ListShop> all;
  KEPT(all)
  explicit ListShops(Player& me) { renew(me); }
  void renew(Player& me) {
    // The count is reset here and not in fill, because a paid refresh also calls fill and must go
    // on counting.
    for (auto* kind : {&kSilver, &kGold, &kNoble}) all[kind->id].fill(me.world, *kind), all[kind->id].refreshNum = 0;
  }
};

/// The slot of that place, if it can be bought.
Value& slotAt(Value::List& slots, const Value& pos) {
  // A negative place becomes a huge size_t and fails the first test, which also guards the index
  // in the second.
  if (size_t(pos.num()) >= slots.size() || slots[size_t(pos.num())]["status"].num() != 0) throw Refusal("该商品已售出！");
  return slots[size_t(pos.num())];
}

// The handlers hold kind by reference, so it has to outlive them, as the constants above do.
void listShop(const Kind& kind, const char* view, const char* buy, const char* refresh) {
  on(view, [&kind](Player& me, const Value&) {
    auto& shop = me.of<ListShops>().all[kind.id];
    // A purchase marks the slot sold even if some are left, and the next look opens it again. With
    // a buyLimit of 3 that works until the third purchase brings leftNum to 0.
    for (auto& slot : shop.slots)
      if (slot["leftNum"].num() > 0) slot.set("status", 0);
    return shop.view();
  });
  on(buy, [&kind](Player& me, const Value& ask) {
    auto& slot = slotAt(me.of<ListShops>().all[kind.id].slots, ask["pos"]);
    const Row goods = tables.takeConfig(kind.table, slot["shopItemId"]);
    if (kind.id == kNoble.id) {
      constexpr int kTooFewSouls = 1146;
      me.pay(currencyOf(goods), goods.num("price"), kTooFewSouls);
    } else {
      const auto prices = goods.ids("price");
      // The price depends on how many he has had: a buyLimit of 5 with 3 left gives index 2, the
      // third price. Past the end the last price holds.
      me.pay(kind.currency, prices.at(std::min(size_t(goods.num("buyLimit") - slot["leftNum"].num()), prices.size() - 1)));
    }
    // Payment comes first, so if pay throws, neither his goods nor the slot have changed.
    me.gain(goods["itemId"], goods.num("itemNum"));
    slot.set("status", 1);
    raise(slot, "leftNum", -1);
    return Value{{"pos", ask["pos"]}};
  });
  on(refresh, [&kind](Player& me, const Value&) {
    auto& shop = me.of<ListShops>().all[kind.id];
    std::vector<int64_t> prices = tables.takeConfig("config/Data/main/SysPara", kind.refreshPrices).ids("paraValue");
    // With prices 0, 20, 50 the first refresh is free, the second costs 20, and the third and
    // later ones 50.
    if (const auto price = prices.at(std::min(size_t(shop.refreshNum), prices.size() - 1))) me.pay(ent::yuanbao, price);
    shop.refreshNum++;
    shop.fill(me.world, kind);
    return shop.view();
  });
}

/// Goods of the ingot shop and disguise pills for half their price. Two hours after he first saw them there are others; the first hour is
/// for buying.
struct Sale {
  Value::List items;
  int64_t buyLimitTime = 0, nextFreshTime = 0;
  KEPT(items, buyLimitTime, nextFreshTime)

  void renew(Player& me) {
    constexpr int64_t kHour = 3600000, kDear = 50;
    // Offers change when he looks, not by a timer. The time starts at 0, so the first look draws
    // them.
    if (deviceTime() < nextFreshTime) return;
    items.clear();
    std::vector<std::pair<int64_t, int64_t>> offers{{30010008, 600}, {30010009, 200}, {30010010, 600}};  // things and their whole prices
    for (auto offer : tables.requireConfig("config/Data/goods/ShopItemAND")) offers.push_back({offer.num("itemId"), offer.ids("prices").front()});
    for (size_t count = 8; count > 0 && !offers.empty(); --count) {
      const auto place = offers.begin() + me.world.chance(0, int64_t(offers.size()) - 1);
      const auto [itemId, price] = *place;
      // Cheap things come in tens: a price of 30 gives orgCash 300 and cash 150. At 600 it is one
      // piece for 300.
      const int64_t num = price < kDear ? 10 : 1;
      items.push_back({{"itemId", itemId}, {"itemNum", num}, {"orgCash", price * num}, {"cash", price * num / 2}, {"status", 0}});
      offers.erase(place);
    }
    buyLimitTime = deviceTime() + kHour;
    nextFreshTime = deviceTime() + 2 * kHour;
  }
};

const Area itemShops([] {
  atMidnight(&HeroSoulShop::renew);
  atMidnight(&ListShops::renew);
  on("GetShopItemView", [](Player& me, const Value&) { return me.of<HeroSoulShop>().view(); });
  on("FreashShopIems", [](Player& me, const Value&) {
    auto& shop = me.of<HeroSoulShop>();
    const Row rules = tables.takeConfig("config/Data/goods/mysticshop", 1);
    const auto full = rules.num("luckMax");
    const auto* market = me.buildings.find("buiEntId", ent::heishi);
    const Row blessing = tables.takeConfig("config/Data/goods/mysticshoplucktmp", market ? (*market)["level"].num() : 1);
    // After a full blessing luck starts over at 0. Otherwise it is capped: with a luckMax of 1000
    // and 60 to add, 970 becomes 1000, so the comparison below can meet it exactly.
    shop.luck = shop.special ? 0 : std::min(full, shop.luck + blessing.num("addLuckLvPerFresh"));
    shop.special = shop.luck == full;
    // Waits pile up: with a perFreshCd of 600, two refreshes at once put cd 20 minutes ahead. A
    // wait that is over counts from now.
    shop.cd = std::max(shop.cd, deviceTime()) + rules.num("perFreshCd") * 1000;
    // Has to follow the change of special, by which fill chooses the goods.
    shop.fill(me);
    return shop.view();
  });
  on("RestCD", [](Player& me, const Value&) {
    me.pay(ent::goumailing, tables.getSysParaValue("MYSTICSHOP_ITEM_CONSUME_NUM").num());
    me.of<HeroSoulShop>().cd = 0;
    return me.of<HeroSoulShop>().view();
  });
  on("BuyShopIem", [](Player& me, const Value& ask) {
    auto& slot = slotAt(me.of<HeroSoulShop>().slots, ask["pos"]);
    const Row goods = tables.takeConfig(kHeroSouls.table, slot["shopItemId"]);
    me.pay(currencyOf(goods), goods.num("costNum"));
    me.gain(goods["itemId"], goods.num("itemNum"));
    slot.set("status", 1);
    return me.of<HeroSoulShop>().view();
  });
  listShop(kSilver, "GetSilverShopView", "buySiverItem", "RefreshSilverShop");
  listShop(kGold, "GetGoldMineShopView", "BuyGoldMineItem", "RefreshGoldMineShop");
  listShop(kNoble, "GetVipShopView", "buyVipItem", "RefreshVipShop");

  on("GetDiscountShopView", [](Player& me, const Value&) {
    auto& sale = me.of<Sale>();
    sale.renew(me);
    return Value{{"itemList", Value::list(sale.items)},
                 {"buyLimitTime", sale.buyLimitTime},
                 {"nextFreshTime", sale.nextFreshTime},
                 {"endTime", sale.nextFreshTime + 1},  // it goes on
                 {"actId", 1}};
  });
  on("BuyDiscountItem", [](Player& me, const Value& ask) {
    auto& sale = me.of<Sale>();
    // Places count from 1 in this request and from 0 in the list. A 0 becomes -1, which slotAt
    // refuses.
    auto& slot = slotAt(sale.items, ask["pos"].num() - 1);
    if (deviceTime() >= sale.buyLimitTime) throw Refusal("抢购时间已过！");
    // cash is already the price of the whole lot, so it isn't multiplied by itemNum.
    me.pay(ent::yuanbao, slot["cash"].num());
    me.gain(slot["itemId"], slot["itemNum"].num());
    slot.set("status", 1);
  });
});
}  // namespace
