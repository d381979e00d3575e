#include "Hero.h"

#include "World.h"
#include "game/Data/CTreasure.h"

namespace {
/// What raises his values: a number to add and a percentage, by the kind of value.
struct Bonus {
  double added = 0, percent = 0;
};
using Bonuses = std::map<std::string, Bonus>;

void wear(Bonuses& bonuses, const std::vector<data::Attribute>& attributes, int64_t level) {
  for (auto& one : attributes) (one.addType == "P" ? bonuses[one.type].percent : bonuses[one.type].added) += one.base + one.add * double(level);
}

Bonuses bonusesOf(const Value& hero, const Rows& techs) {
  Bonuses bonuses;
  for (auto& worn : hero["heroEquipList"].items()) wear(bonuses, data::ItemConfig::of(worn["entId"].num()).equip.values, worn["lv"].num());
  for (auto& worn : hero["heroGemList"].items()) wear(bonuses, data::ItemConfig::of(worn["entId"].num()).gem.values, 0);
  for (auto& [id, tech] : techs) {
    const auto type = tables.takeConfig("config/Data/main/Technology", id).text("effTypeId");
    bonuses[type].percent += tables.takeEffect(id, tech["level"].num(), type).real("para1");
  }
  return bonuses;
}
}  // namespace

void reckonHero(Value& hero, const Rows& techs) {
  const auto row = tables.takeConfig("config/Data/hero/SysHero", hero["sysHeroId"]);
  const auto level = hero["level"].num(), trained = hero["growing"].num() - row.num("growing");
  const auto growth = row.ids("originalvalue");
  auto bonuses = bonusesOf(hero, techs);
  int64_t fight = 0;
  const auto show = [&](const char* name, const char* bonus, int64_t own) {
    const auto shown = int64_t((double(own) + bonuses[bonus].added) * (1 + bonuses[bonus].percent / 100));
    hero.set(name, shown);
    return shown;
  };
  constexpr const char* values[][3] = {
      {"power", "viewPower", "HERO_POWER"}, {"skill", "viewSkill", "HERO_SKILL"}, {"intel", "viewIntel", "HERO_INTEL"}, {"strategy", "viewStrategy", "HERO_STRATEGY"}};
  for (size_t i = 0; i < 4; ++i) {
    const auto [name, shown, bonus] = values[i];
    hero.set(name, row.num(name) + (i < growth.size() ? growth[i] : 0) * level + trained * level / 40);
    fight += show(shown, bonus, hero[name].num());
  }
  hero.set("armyNum", show("viewLead", "HERO_LEAD", 1000 + 50 * level));
  hero.set("fightPower", fight + hero["viewLead"].num() / 2);
  for (auto [name, bonus] : {std::pair("addHit", "HERO_HIT"), {"addDodge", "HERO_DODGE"}, {"addCrit", "HERO_CRIT"}})
    hero.set(name, row.num(name) + int64_t(bonuses[bonus].added + bonuses[bonus].percent));
}
