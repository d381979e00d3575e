// What is in the bag: sold, used, opened.
#include "engine/Clock.h"
#include "standin/Deeds.h"
#include "standin/GoldField.h"
#include "standin/Requests.h"

namespace {
// Turns items of the bag into something else: sold, joined into heroes or equipment, or used up.
// UseItem first takes the item, by its row or by its kind, and hands kind and number to use, which
// picks the effect by tables, by single ids and by ranges of ids. A pill works until its end time,
// when the due registered in bag clears it and has the heroes reckoned anew.
bool isAmong(int64_t id, int64_t first, int64_t last) { return id >= first && id <= last; }

/// Does what so many of an item do when they are used.
void use(Player& me, int64_t id, int64_t num) {
  const auto yield = tables.getResGain(id, num).num();
  if (const auto pill = tables.takeConfigByProperty("config/Data/main/UserIconTemp", "entId", id); !pill.empty()) {
    // A new pill takes the place of the one before, item and end time alike, so their times do not
    // add up.
    me.user.set("iconItemId", id);
    me.user.set("iconItemEndTime", deviceTime() + pill[0].num("validitySec") * 1000);
  } else if (!tables.takeDrokPack(id).empty()) {
    while (num-- > 0) me.open(id);
  } else if (id == ent::xiaotiliyao || id == ent::datiliyao) {
    me.gain("hpPoint", num * (id == ent::datiliyao ? 50 : 10));
    me.of<Deeds>().count("Potion", num);
  } else if (id == ent::xiaoxingjunling || id == ent::daxingjunling) {
    me.gain("actionPoint", num * (id == ent::daxingjunling ? 50 : 10));
  } else if (id == ent::xiaozhengbingling || id == ent::dazhengbingling) {
    me.of<GoldField>().levy(me, num * (id == ent::dazhengbingling ? 100 : 50));
  } else if (isAmong(id, 30010016, 30010020)) {
    me.gain(ent::tongbi, yield);
  } else if (isAmong(id, 30010021, 30010025)) {
    me.gain(ent::mucai, yield);
  } else if (isAmong(id, 30021001, 30021005)) {
    // Without a row for the next level he is at the highest, and more honor is refused.
    if (!tables.takeConfig("config/Data/main/LvParaLimit", me.user["usrLv"].num() + 1)) throw Refusal(1093);
    me.gain("honor", yield);
  } else {
    throw Refusal(1000);
  }
}

const Area bag([] {
  dues().push_back({[](Player& me) { return me.user["iconItemEndTime"].num(); }, [](Player& me) {
    for (auto name : {"iconItemId", "iconItemEndTime"}) me.user.set(name, 0);  // the pill has lost its force
    me.reckonHeroes();
  }});
  on("GetTreasuryList", [](Player& me, const Value&) { return Value{{"treasuryList", me.bag.list()}}; });
  on("SellItem", [](Player& me, const Value& ask) {
    const auto sold = me.take(ask["id"], ask["num"]);
    const Row item = tables.getItemConfig(sold["entId"].num());
    // The gain goes by the count in the row that take returned, not by the number asked for, and
    // is in tongbi where the item names no `resolveItemId`.
    me.gain(item.num("resolveItemId") ? item.num("resolveItemId") : int64_t(ent::tongbi), item.num("sellPrice") * sold["itemCount"].num());
    return Value{{"id", ask["id"]}};
  });
  on("CompositeHeroChip", [](Player& me, const Value& ask) {
    const auto kind = tables.getItemConfig(ask["entId"].num()).num("instCur");
    // A hero whom he already has is refused before the chips are paid.
    if (me.heroes.find("sysHeroId", kind)) throw Refusal(1000);
    me.pay(ask["entId"], tables.takeConfig("config/Data/hero/SysHero", kind).num("soulNum"));
    me.gain(kind);
    return Value{{"sysHeroId", kind}};
  });
  on("EquipCompose", [](Player& me, const Value& ask) {
    const auto recipe = tables.takeConfig("config/Data/goods/EquipCompose", ask["entId"]);
    if (!recipe) throw Refusal(1000);
    me.pay(ask["entId"], recipe.num("num"));
    me.gain(recipe["targetId"]);
  });
  on("UseItem", [](Player& me, const Value& ask) {
    // A number of zero or below counts as 1.
    const auto num = std::max<int64_t>(1, ask["num"].num());
    auto kind = ask["entId"].num();
    // A request names either a row of the bag or just a kind; for a row the kind comes from what
    // was taken.
    if (ask.has("id")) kind = me.take(ask["id"], num)["entId"].num();
    else me.pay(kind, num);
    use(me, kind, num);
    return Value{{"id", ask["id"]}, {"num", num}};
  });
});
}  // namespace
