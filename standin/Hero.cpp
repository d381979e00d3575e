/*
 * Turns a hero's kind, level, training and whatever raises him into the numbers that are shown. A
 * Backing gathers what the heroes of one player share; bonusesOf copies it and adds what this hero
 * wears, his arm and his fates; reckonHero then writes the results into the hero's own record. The
 * atlas is read from the player's `collected`, so that has to be up to date before a Backing is
 * made.
 */
#include "Hero.h"

#include "Player.h"
#include "game/Data/CTreasure.h"
#include "game/Tools/TextTools.h"

namespace {
/// Adds what a table writes as "HERO_POWER,20,A;HERO_LEAD,5,P".
void add(Bonuses& bonuses, const Row& row, const char* column, double share = 1) {
  for (auto& one : row.groups(column)) {
    // An entry needs all three parts. With a share of .1, "HERO_POWER,20,A" adds 2; anything but
    // "A" counts as a percentage.
    if (one.size() < 3) continue;
    auto& bonus = bonuses[one[0].text()];
    (one[2].text() == "A" ? bonus.added : bonus.percent) += one[1].real() * share;
  }
}
// The default is the reverse of the above: only "P" is a percentage, any other type is added.
void add(Bonuses& bonuses, const std::vector<data::Attribute>& attributes, int64_t level) {
  for (auto& one : attributes) (one.addType == "P" ? bonuses[one.type].percent : bonuses[one.type].added) += one.at(level);
}
void addEffect(Bonuses& bonuses, int64_t entId, int64_t level, const std::string& type) {
  bonuses[type].percent += tables.takeEffect(entId, level, type).real("para1");
}

/// The god pieces themselves, and each suit that has enough of them and suits his arm.
void addPieces(Bonuses& bonuses, const Value& hero, const Row& kind) {
  // A piece counts for each suit that it names, so it can help to fill several.
  std::map<int64_t, int64_t> suits;
  for (auto& worn : hero["heroArmPieceList"].items()) {
    const auto piece = tables.takeConfig("config/Data/main/armpiece", worn["entId"]);
    add(bonuses, tables.takeConfig("config/Data/main/armpiecelevel", piece.text("growId") + "_" + std::to_string(worn["lv"].num())), "addValue");
    for (const auto suit : piece.ids("suitId")) suits[suit]++;
  }
  // A suit with targetArmy1 0 fits everybody; otherwise it must match the arm that his kind begins
  // with, not the one he has reached.
  for (auto [id, count] : suits) {
    const auto suit = tables.takeConfig("config/Data/main/armpiecesuit", id);
    if (suit && count >= suit.num("needNum1") && (!suit.num("targetArmy1") || suit["targetArmy1"] == kind["armyEntId"])) add(bonuses, suit, "addValue1");
  }
}

/// Each step that his arm has risen raised him as its window told: "攻击+5%,体魄+3%,统率+200".
void addArm(Bonuses& bonuses, const Value& hero, const Row& kind) {
  // Walks back from his present arm to the one his kind begins with. Where no arm leads to the
  // present one, armBefore gives an empty row, and its id of 0 ends the loop.
  for (auto arm = hero["armyEntId"].num(); arm && arm != kind.num("armyEntId");) {
    const Row before = armBefore(arm);
    arm = before.num("entId");
    for (auto& gain : TextTools::split(before.text("addValuedes"), ","))
      for (auto type : {"HERO_POWER", "HERO_SKILL", "HERO_INTEL", "HERO_STRATEGY", "HERO_LEAD", "HERO_HIT", "HERO_DODGE", "HERO_CRIT"})
        if (const auto name = TextTools::getAtrrNameByType(type) + "+"; gain.starts_with(name))
          (gain.ends_with("%") ? bonuses[type].percent : bonuses[type].added) += std::stod(gain.substr(name.size()));
  }
}

/// Fates join him with others in the troop, or with something that he wears.
void addFates(Bonuses& bonuses, const Value& hero, const Row& kind, const std::set<int64_t>& troop) {
  constexpr int kCompanions = 1;
  std::set<int64_t> worn;
  for (auto& piece : hero["heroEquipList"].items()) worn.insert(piece["entId"].num());
  for (const auto id : kind.ids("heroFateIds")) {
    const auto fate = tables.takeConfig("config/Data/hero/HeroFate", id);
    // Companions are looked up among the kinds in the troop, all else among the equipment he wears
    // himself.
    const auto& there = fate.num("type") == kCompanions ? troop : worn;
    const auto needed = fate.ids("reqIds");
    // A fate that names nothing is left out, since all_of would be true for an empty list.
    if (!needed.empty() && std::all_of(needed.begin(), needed.end(), [&](int64_t one) { return there.contains(one); })) add(bonuses, fate, "value");
  }
}

Bonuses bonusesOf(const Value& hero, const Row& kind, const Backing& backing) {
  // A copy, so that one Backing can serve hero after hero without their own bonuses piling up in
  // it.
  auto bonuses = backing.bonuses;
  for (auto& worn : hero["heroEquipList"].items()) add(bonuses, data::ItemConfig::of(worn["entId"].num()).equip.values, worn["lv"].num());
  for (auto& worn : hero["heroGemList"].items()) add(bonuses, data::ItemConfig::of(worn["entId"].num()).gem.values, 0);
  addPieces(bonuses, hero, kind);
  addArm(bonuses, hero, kind);
  addFates(bonuses, hero, kind, backing.troop);
  return bonuses;
}
}  // namespace

Backing::Backing(const Player& player) {
  for (auto& [id, tech] : player.techs) addEffect(bonuses, id, tech["level"].num(), tables.takeConfig("config/Data/main/Technology", id).text("effTypeId"));
  if (const auto pill = player.user["iconItemId"].num())
    for (auto type : {"HERO_POWER", "HERO_SKILL", "HERO_INTEL", "HERO_STRATEGY"}) addEffect(bonuses, pill, 1, type);
  for (const int64_t type : {1, 2}) {
    const auto atlas = atlasOf(player, type);
    // Tiers add up: with 12 things of a colour, tiers that ask for 5 and for 10 both count.
    for (Row tier : tables.requireConfig("config/Data/goods/AtlasEffect")) {
      const auto has = tier.num("type") == type ? atlas.find(tier.num("color")) : atlas.end();
      if (has != atlas.end() && int64_t(has->second.size()) >= tier.num("num")) add(bonuses, tier, "effect", .1);  // in tenths of a percent
    }
  }
  // The troop names heroes by their own ids, but fates ask for kinds.
  for (auto& id : player.troop["heroIds"].items()) troop.insert(player.heroes.get(id.num())["sysHeroId"].num());
}

void reckonHero(Value& hero, const Backing& backing) {
  const auto row = tables.takeConfig("config/Data/hero/SysHero", hero["sysHeroId"]);
  const auto level = hero["level"].num(), trained = hero["growing"].num() - row.num("growing");
  const auto growth = row.ids("originalvalue");
  auto bonuses = bonusesOf(hero, row, backing);
  int64_t fight = 0;
  // What is added comes before the percentage, and the fraction is cut off: 165 of his own with 20
  // added and 10 percent shows (165 + 20) * 1.1 = 203.
  const auto show = [&](const char* name, const char* bonus, int64_t own) {
    const auto shown = int64_t((double(own) + bonuses[bonus].added) * (1 + bonuses[bonus].percent / 100));
    hero.set(name, shown);
    return shown;
  };
  constexpr const char* values[][3] = {
      {"power", "viewPower", "HERO_POWER"},
      {"skill", "viewSkill", "HERO_SKILL"},
      {"intel", "viewIntel", "HERO_INTEL"},
      {"strategy", "viewStrategy", "HERO_STRATEGY"}};
  // Base 100, growth 3, level 20 and 10 points of training give 100 + 60 + 10 * 20 / 40 = 165. The
  // bare value stays under its own name, the raised one goes under its "view" name.
  for (size_t i = 0; i < 4; ++i) {
    const auto [name, shown, bonus] = values[i];
    hero.set(name, row.num(name) + (i < growth.size() ? growth[i] : 0) * level + trained * level / 40);
    fight += show(shown, bonus, hero[name].num());
  }
  hero.set("armyNum", show("viewLead", "HERO_LEAD", 1000 + 50 * level));
  // Must follow the line above, where `show` writes viewLead.
  hero.set("fightPower", fight + hero["viewLead"].num() / 2);
  for (auto [name, bonus] : {std::pair("addHit", "HERO_HIT"), {"addDodge", "HERO_DODGE"}, {"addCrit", "HERO_CRIT"}})
    hero.set(name, row.num(name) + int64_t(bonuses[bonus].added + bonuses[bonus].percent));
}

Row armBefore(int64_t armyEntId) {
  // The first arm that leads here is taken, so each arm is traced back by one way only.
  for (Row arm : tables.requireConfig("config/Data/battle/Army"))
    if (const auto ways = arm.ids("nextArmyIds"); std::find(ways.begin(), ways.end(), armyEntId) != ways.end()) return arm;
  return {};
}

// A colour of which he has nothing gets no entry, so callers have to look it up with find.
std::map<int64_t, Value::List> atlasOf(const Player& player, int64_t type) {
  std::map<int64_t, Value::List> byColor;
  for (Row row : tables.requireConfig("config/Data/goods/Atlas"))
    if (row.num("type") == type && player.collected.contains(row.num("itemId"))) byColor[row.num("color")].push_back(row["itemId"]);
  return byColor;
}
