// Heroes are recruited: by tokens, for ingots, and now and then for nothing.
#include <algorithm>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
constexpr int kToken = 1, kIngots = 3;  // ways to hire
constexpr size_t kTroop = 5;            // who has fewer heroes gets somebody new each time
constexpr int kRare = 20;               // one of so many results for ingots is orange or red

struct Tavern {
  Rows bars{"type"};
  int hires = 0;
  int paid = 5;  // results for ingots since the last orange or red one; the first comes a little sooner
  KEPT(bars, hires, paid)
  explicit Tavern(const Player& me) {
    bars.add({{"type", kToken}, {"luck", 0}, {"freeNum", me.hasPast() ? 2 : 0}});
    bars.add({{"type", kIngots}, {"luck", 9}, {"appeartype", 1}, {"freeNum", 0}});
  }
  void renew() {
    for (auto& [type, bar] : bars) bar.set("freeNum", 0);
  }
};

Row priceOf(Player& me, int64_t type) { return tables.takeConfig("config/Data/battle/HeroPub", type * 100 + me.user["vipLv"].num() + 1); }
bool isFree(Player& me, const Value& bar) {
  return bar["cd"].num() <= deviceTime() && (bar["type"].num() != kToken || bar["freeNum"].num() < priceOf(me, kToken).num("freeNum"));
}

Row kind(int64_t sysHeroId) { return tables.takeConfig("config/Data/hero/SysHero", sysHeroId); }

/// A result: the hero himself or some fragments.
Value draw(Player& me, int64_t sysHeroId, bool fragments) {
  const auto soul = kind(sysHeroId)["soulEntId"];
  if (fragments) {
    me.gain(soul, 3);
    return {{"entId", soul}, {"num", 3}, {"type", 2}};
  }
  me.gain(sysHeroId);
  return {{"entId", sysHeroId}, {"num", 1}, {"type", 1}};
}

/// The n-th result: in turn somebody new, fragments, and somebody who is there already.
Value nth(Player& me, int n, int64_t lowest, int64_t highest) {
  std::vector<int64_t> fresh, owned;
  for (auto row : tables.requireConfig("config/Data/hero/SysHero"))
    if (row.num("evaluate") >= lowest && row.num("evaluate") <= highest)
      (me.heroes.find("sysHeroId", row["entId"]) ? owned : fresh).push_back(row.num("entId"));
  const auto& from = n % 3 == 2 || fresh.empty() ? owned.empty() ? fresh : owned : fresh;
  return draw(me, from[size_t(me.world.chance(0, int64_t(from.size()) - 1))], n % 3 == 1);
}

const Area tavern([] {
  atMidnight(&Tavern::renew);
  redPoint(Calls::Tavern, [](Player& me) {
    const auto& bars = me.of<Tavern>().bars;
    return std::any_of(bars.begin(), bars.end(), [&](auto& bar) { return isFree(me, bar.second); });
  });
  on("GetHeroPub", [](Player& me, const Value&) { return Value{{"isFirst", 0}, {"barList", me.of<Tavern>().bars.list()}}; });
  on("GetHeroChips", [](Player& me, const Value&) {
    Value list = Value::list();
    for (auto& [id, stack] : me.bag)
      if (tables.getItemConfig(stack["entId"].num()).num("type") == ent::fragmentType) list.push({{"entId", stack["entId"]}, {"num", stack["itemCount"]}});
    return Value{{"heroChipList", list}};
  });
  on("HireHero", [](Player& me, const Value& ask) {
    auto& state = me.of<Tavern>();
    const auto type = ask["type"].num();
    const bool ten = ask["ten"].truthy();
    auto bar = state.bars[type];  // a copy: a refused hire changes nothing
    const auto price = priceOf(me, type);
    const auto free = !ten && isFree(me, bar);
    const bool firstFree = free && !bar.has("cd");
    if (free) {
      bar.set("cd", deviceTime() + price.num("freePeriod") * 1000);
      raise(bar, "freeNum", 1);
    } else if (type == kToken) {
      me.pay(price["item"], 1);
    } else {
      me.pay(ent::yuanbao, price.num(ten ? "cash10" : "cash"));
    }
    Value chips = Value::list();
    for (int i = 0; i < (ten ? 10 : 1); ++i) {
      const bool sure = type == kIngots && bar["luck"].num() == 0;
      const auto& first = chips.items();
      const auto hero = std::find_if(first.begin(), first.end(), [](auto& chip) { return chip["type"].num() == 1; });
      const bool paid = type == kIngots && !free;
      state.paid += paid;
      if (sure) chips.push(nth(me, 0, 4, 4));
      else if (paid && state.paid >= kRare) state.paid -= kRare, chips.push(nth(me, 0, 5, 6));
      else if (i == 8 && hero != first.end()) chips.push(draw(me, (*hero)["entId"].num(), false));  // one of ten comes twice
      else chips.push(nth(me, firstFree || me.heroes.size() < kTroop ? 0 : state.hires++, 2, type == kIngots ? 4 : 3));
      if (type == kIngots) bar.set("luck", sure ? 9 : bar["luck"].num() - 1);
    }
    state.bars.add(bar);
    Value reply{{"type", type}, {"ten", ten}, {"luck", bar["luck"]}, {"freeNum", bar["freeNum"]}, {"chips", chips}};
    if (bar.has("cd")) reply.set("cd", bar["cd"]);
    return reply;
  });
});
}  // namespace
