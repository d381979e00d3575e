// Heroes grow stronger: by books, training and stars, by better armies, equipment and gems; some are sold or begin anew.
#include <algorithm>

#include "game/Data/CTreasure.h"
#include "standin/Hero.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kNoCopper = 1094;

Row kindOf(const Value& hero) { return tables.takeConfig("config/Data/hero/SysHero", hero["sysHeroId"]); }
/// How far he can be trained before his next star.
Row stageOf(const Value& hero) {
  return tables.takeConfig("config/Data/battle/RelifeGrowingLimit", std::to_string(hero["star"].num() + 1) + "_" + kindOf(hero).text("evaluate"));
}
Row starOf(const Value& hero, int64_t stage) {
  return tables.takeConfig("config/Data/battle/RelifeLimit", kindOf(hero).text("entId") + "_" + std::to_string(stage));
}
int64_t para(const char* name) { return tables.getSysParaValue(name).num(); }
int64_t soulsFor(const Value& hero) {
  return (hero["growing"].num() - kindOf(hero).num("growing")) * para("HERO_GROWING_CONSUME_INCR") / 10 + para("HERO_GROWING_CONSUME_BASE");
}

/// Feeds him experience; beyond the king's level it waits.
void feed(const Player& me, Value& hero, int64_t exp) {
  raise(hero, "exp", exp);
  const auto& levels = tables.requireConfig("config/Data/hero/HeroExp");
  const auto highest = std::min(int64_t(levels.size()), me.user["usrLv"].num());
  for (int64_t need; hero["level"].num() < highest && hero["exp"].num() >= (need = levels[hero["level"]].num("exp"));) {
    raise(hero, "exp", -need);
    raise(hero, "level", 1);
  }
}

// What he wears: a list of {pos, entId, lv} or {pos, entId, gemExp}; `entId` 0 is an empty slot.
int64_t wornAt(const Value& hero, const char* list, int64_t pos, const char* field = "entId") {
  for (auto& slot : hero[list].items())
    if (slot["pos"].num() == pos) return slot[field].num();
  return 0;
}
void wear(Value& hero, const char* list, Value slot) {
  Rows slots("pos", hero[list]);
  slots.add(std::move(slot));
  hero.set(list, slots.list());
}
const char* listOf(const data::ItemConfig& item) { return item.slot ? "heroEquipList" : "heroGemList"; }

/// What was in a slot goes back into the bag.
void takeOff(Player& me, Value& hero, const char* list, int64_t pos) {
  const auto entId = wornAt(hero, list, pos);
  if (!entId) return;
  const auto& item = data::ItemConfig::of(entId);
  const char* own = item.slot ? "level" : "gemExp";
  const auto value = wornAt(hero, list, pos, item.slot ? "lv" : "gemExp");
  Value* stack = nullptr;
  for (auto& [id, other] : me.bag)
    if (other["entId"].num() == entId && other[own].num() == value) stack = &other;
  if (stack) raise(*stack, "itemCount", 1);
  else me.bag.add({{"entId", entId}, {"itemCount", 1}, {own, value}});
  wear(hero, list, {{"pos", pos}, {"entId", 0}});
}

void putOn(Player& me, Value& hero, const Value& id, int64_t pos) {
  const auto piece = me.take(id);
  const auto& item = data::ItemConfig::of(piece["entId"].num());
  const char* list = listOf(item);
  takeOff(me, hero, list, pos);
  if (item.slot) wear(hero, list, {{"pos", pos}, {"entId", piece["entId"]}, {"lv", piece["level"].num()}});
  else wear(hero, list, {{"pos", pos}, {"entId", piece["entId"]}, {"gemExp", std::max(piece["gemExp"].num(), item.gem.num("exp"))}});
}

double worth(const data::ItemConfig& item, int64_t level) {
  double sum = 0;
  for (auto& value : (item.slot ? item.equip : item.gem).values) sum += value.at(level);
  return sum;
}

/// Puts the best on that the bag has for a slot, if it is better than what is there.
bool dress(Player& me, Value& hero, int64_t pos) {
  const auto worn = wornAt(hero, "heroEquipList", pos);
  double best = worn ? worth(data::ItemConfig::of(worn), wornAt(hero, "heroEquipList", pos, "lv")) : 0;
  int64_t chosen = 0;
  for (auto& [id, stack] : me.bag) {
    const auto& item = data::ItemConfig::of(stack["entId"].num());
    const auto army = item.slot == pos ? item.equip.num("armylimit") : -1;
    if (army && army != kindOf(hero).num("armyEntId")) continue;
    if (const auto value = worth(item, stack["level"].num()); value > best) best = value, chosen = id;
  }
  if (chosen) putOn(me, hero, chosen, pos);
  return chosen;
}

/// Raises a worn piece by a level; false if it has reached its end or the smithy's.
bool strengthen(Player& me, Value& hero, int64_t pos) {
  const auto& item = data::ItemConfig::of(wornAt(hero, "heroEquipList", pos));
  const auto level = wornAt(hero, "heroEquipList", pos, "lv");
  const auto smithy = me.buildings.find("buiEntId", ent::tiejiangpu);
  const auto most = smithy ? tables.takeEffect(ent::tiejiangpu, (*smithy)["level"].num(), "EQUIP_LVUP_MAX").num("para2") : 0;
  const auto key = std::to_string(level + 1) + "_" + std::to_string(60 + item.slot) + "_" + item.equip.text("showvalue");
  const auto cost = item.slot ? tables.takeConfig("config/Data/goods/EquipLevelUp", key) : Row();
  if (!cost || level >= std::min(most, item.equip.num("maxStrengLv"))) return false;
  if (me.count(ent::tongbi) < cost.num("lvUpMoneyNum")) throw Refusal(kNoCopper);
  me.pay(cost["entId"], cost.num("entNum"));
  me.pay(ent::tongbi, cost.num("lvUpMoneyNum"));
  wear(hero, "heroEquipList", {{"pos", pos}, {"entId", item.equip["entId"]}, {"lv", level + 1}});
  return true;
}

/// The gem that one becomes with that experience.
int64_t grown(int64_t entId, int64_t exp) {
  for (;;) {
    const auto& gem = data::ItemConfig::of(entId).gem;
    if (!gem.num("nextGemLevelEntId") || exp < gem.num("exp") + gem.num("lvNeedExp")) return entId;
    entId = gem.num("nextGemLevelEntId");
  }
}

/// The level of a skill below one, or an empty row.
Row skillBefore(const Value& id) {
  const auto rows = tables.takeConfigByProperty("config/Data/hero/HeroSkill", "nextSkillId", id);
  return id.num() && !rows.empty() ? rows[0] : Row();
}

/// What was spent on a hero, as things.
std::map<int64_t, int64_t> spentOn(const Value& hero) {
  std::map<int64_t, int64_t> things;
  auto exp = tables.takeConfig("config/Data/hero/HeroExp", hero["level"]);
  auto books = exp.num("exp2") - exp.num("exp") + hero["exp"].num();
  for (auto [book, worth] : {std::pair(ent::jingyanshu4, 50000), {ent::jingyanshu3, 5000}, {ent::jingyanshu2, 500}, {ent::jingyanshu1, 50}}) {
    things[book] += books / worth;
    books %= worth;
  }
  auto young = hero;
  young.set("growing", kindOf(hero)["growing"]);
  young.set("star", 0);
  while (young["growing"].num() < hero["growing"].num() || young["star"].num() < hero["star"].num()) {
    const auto stage = stageOf(young);
    if (!stage) break;
    if (young["growing"].num() < stage.num("growing")) {
      things[para("HERO_GROWING_CONSUME_ITEM")] += soulsFor(young);
      raise(young, "growing", para("HERO_GROWING_ADD"));
      continue;
    }
    const auto cost = starOf(young, young["star"].num() + 1);
    things[cost.num("entId")] += cost.num("entNum");
    things[tables.takeConfig("config/Data/hero/SysHero", cost["sysHeroId"]).num("soulEntId")] += cost.num("heroCardNum");
    raise(young, "star", 1);
    raise(young, "growing", stage.num("grow"));
  }
  for (Row arm = armBefore(hero["armyEntId"].num()); arm; arm = armBefore(arm.num("entId"))) things[arm.num("costItemId")] += arm.num("costItemNum");
  for (Row skill = skillBefore(hero["skillIds"].at(0)); skill; skill = skillBefore(skill["entId"]))
    things[skill.num("switchItemId")] += skill.num("switchItemNum");
  std::erase_if(things, [](auto& thing) { return thing.first <= 0 || thing.second <= 0; });
  return things;
}

const Area raising([] {
  on("LvHero", [](Player& me, const Value& ask) {
    static const std::map<int64_t, int64_t> books = {{ent::jingyanshu1, 50}, {ent::jingyanshu2, 500}, {ent::jingyanshu3, 5000}, {ent::jingyanshu4, 50000}};
    const auto book = books.find(ask["entId"].num());
    if (book == books.end() || ask["num"].num() < 1) throw Refusal(1000);
    auto& hero = me.heroes[ask["heroId"]];
    me.pay(ask["entId"], ask["num"].num());
    feed(me, hero, book->second * ask["num"].num());
    return Value{{"heroId", ask["heroId"]}, {"level", hero["level"]}, {"exp", hero["exp"]}};
  });
  on("GetHeroNextProperties", [](Player& me, const Value& ask) {
    auto next = me.heroes[ask["heroId"]];
    raise(next, "growing", para("HERO_GROWING_ADD"));
    reckonHero(next, Backing(me));
    return Value{{"power", next["viewPower"]}, {"skill", next["viewSkill"]}, {"intel", next["viewIntel"]}, {"strategy", next["viewStrategy"]}};
  });
  on("StrengthHero", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto limit = stageOf(hero).num("growing"), souls = para("HERO_GROWING_CONSUME_ITEM");
    if (hero["growing"].num() >= limit) throw Refusal(1000);
    do {
      me.pay(souls, soulsFor(hero));
      raise(hero, "growing", para("HERO_GROWING_ADD"));
    } while (!ask["streng"].truthy() && hero["growing"].num() < limit && me.count(souls) >= soulsFor(hero));
  });
  on("StarHero", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto stage = stageOf(hero), cost = starOf(hero, hero["star"].num() + 1);
    if (!stage || !cost || hero["growing"].num() < stage.num("growing")) throw Refusal(1000);
    me.pay(cost["entId"], cost.num("entNum"));
    me.pay(tables.takeConfig("config/Data/hero/SysHero", cost["sysHeroId"])["soulEntId"], cost.num("heroCardNum"));
    raise(hero, "star", 1);
    raise(hero, "growing", stage.num("grow"));
  });
  on("LevelHeroArmy", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto army = tables.takeConfig("config/Data/battle/Army", hero["armyEntId"]), next = tables.takeConfig("config/Data/battle/Army", ask["nextArmyId"]);
    const auto ways = army.ids("nextArmyIds");
    if (!next || std::find(ways.begin(), ways.end(), next.num("entId")) == ways.end()) throw Refusal(1000);
    if (hero["level"].num() < next.num("limitHeroLv")) throw Refusal("下次升级需要武将" + next["limitHeroLv"].toText() + "级");
    me.pay(army["costItemId"], army.num("costItemNum"));
    hero.set("armyEntId", next["entId"]);
    return Value{{"heroId", ask["heroId"]}, {"nextArmyId", next["entId"]}};
  });

  on("PutOnEquip", [](Player& me, const Value& ask) {
    putOn(me, me.heroes[ask["heroId"]], ask["treasuryId"], data::ItemConfig::of(me.bag[ask["treasuryId"]]["entId"].num()).slot);
  });
  on("TakeOffEquip", [](Player& me, const Value& ask) { takeOff(me, me.heroes[ask["heroId"]], "heroEquipList", ask["pos"].num()); });
  on("TakeEquip", [](Player& me, const Value& ask) {
    for (int pos = 1; pos <= 6; ++pos) dress(me, me.heroes[ask["heroId"]], pos);
  });
  on("LvEquip", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    if (!strengthen(me, hero, ask["pos"].num())) throw Refusal(1093);
    for (auto more = ask["num"].num() - 1; more > 0; --more) try {
        if (!strengthen(me, hero, ask["pos"].num())) break;
      } catch (const Refusal&) {  // as far as it reaches
        break;
      }
  });
  on("AutoLvEquip", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    bool any = false;
    for (int pos = 1; pos <= 6; ++pos) try {
        while (strengthen(me, hero, pos)) any = true;
      } catch (const Refusal& refusal) {
        if (!any && refusal.code == kNoCopper) throw;
      }
  });

  on("PutOnGem", [](Player& me, const Value& ask) { putOn(me, me.heroes[ask["heroId"]], ask["treasuryGemId"], ask["pos"].num()); });
  on("TakeOffGem", [](Player& me, const Value& ask) { takeOff(me, me.heroes[ask["heroId"]], "heroGemList", ask["pos"].num()); });
  on("InlayGem", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    Row holes;
    for (auto row : tables.requireConfig("config/Data/hero/HeroGemLimit"))
      if (row.num("heroLvId") <= hero["level"].num()) holes = row;
    for (int pos = 1; pos <= 9; ++pos) {
      if (wornAt(hero, "heroGemList", pos) || (pos <= 6 ? pos > holes.num("aHoleCount") : pos - 6 > holes.num("bHoleCount"))) continue;
      int64_t best = 0, exp = -1;
      for (auto& [id, stack] : me.bag) {
        const auto& gem = data::ItemConfig::of(stack["entId"].num());
        const auto worn = [&](auto& slot) { return slot["entId"].num() && data::ItemConfig::of(slot["entId"].num()).gemType == gem.gemType; };
        const auto& slots = hero["heroGemList"].items();
        if (!gem.gemType || gem.isBadge() != (pos > 6) || std::any_of(slots.begin(), slots.end(), worn)) continue;
        if (stack["gemExp"].num() > exp) best = id, exp = stack["gemExp"].num();
      }
      if (best) putOn(me, hero, best, pos);
    }
  });
  on("LvGem", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto pos = ask["pos"].num(), worn = wornAt(hero, "heroGemList", pos);
    auto exp = wornAt(hero, "heroGemList", pos, "gemExp");
    if (!worn) throw Refusal(1000);
    for (auto& one : ask["gemIds"].items()) exp += me.take(one["treasuryGemId"], one["num"])["gemExp"].num() * one["num"].num();
    wear(hero, "heroGemList", {{"pos", pos}, {"entId", grown(worn, exp)}, {"gemExp", exp}});
  });
  on("ResolveGem", [](Player& me, const Value& ask) {
    int64_t num = 0;
    for (auto& one : ask["ids"].items()) num += me.take(one["id"], one["num"])["gemExp"].num() * one["num"].num();
    me.gain(ent::jianghun, num);
    return Value{{"num", num}};
  });

  on("GetRebirthView", [](Player& me, const Value& ask) {
    Value items = Value::list();
    for (auto [entId, num] : spentOn(me.heroes[ask["heroId"]])) items.push({{"entId", entId}, {"num", num}});
    return Value{{"heroId", ask["heroId"]}, {"resource", {{"items", items}}}};
  });
  on("HeroRebirth", [](Player& me, const Value& ask) {
    for (auto& id : ask["heroId"].items()) {
      auto& hero = me.heroes[id];
      const Row kind = kindOf(hero);
      for (auto [entId, num] : spentOn(hero)) me.gain(entId, num);
      for (auto field : {"exp", "star"}) hero.set(field, 0);
      for (auto field : {"growing", "armyEntId"}) hero.set(field, kind[field]);
      hero.set("level", 1);
      hero.set("skillIds", Value::list({kind["heroSkillId"]}));
    }
    return Value{{"heroId", ask["heroId"]}};
  });
  on("SellHeros", [](Player& me, const Value& ask) {
    for (auto& id : ask["heroIds"].items()) {
      auto& hero = me.heroes[id];
      for (auto list : {"heroEquipList", "heroGemList"})
        for (const Value worn = hero[list]; auto& slot : worn.items()) takeOff(me, hero, list, slot["pos"].num());
      takeOffPieces(me, hero);
      for (auto [entId, num] : spentOn(hero)) me.gain(entId, num);
      me.gain(ent::jianghun, kindOf(hero).num("jianghun"));
      me.heroes.remove(id);
    }
    return Value{{"heroIds", ask["heroIds"]}};
  });
});
}  // namespace
