/*
 * Builds line-ups from players, troops and table enemies, and lets two of them fight. Battle gives
 * each unit an id, its place plus 10 on the second side, and takes over its values. A round first
 * ages the effects and then lets the units act in a fixed order; a unit casts a skill or strikes,
 * and what happens wakes further skills. Blows between units are reckoned by strike, announced to
 * mourn and then booked in FightRecord. FightRecord keeps troops and positions, Battle keeps
 * values and effects, and one seeded generator makes the chances repeatable.
 */
#include "Fight.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "FightRecord.h"
#include "Hero.h"
#include "World.h"
#include "game/Data/CTreasure.h"

namespace {
// Also the length of an effect without an end of its own, as no fight outlasts it.
constexpr int kLongest = 12;  // rounds; whoever was attacked has won then
constexpr int64_t kWallPerLevel = 100;  // of its strength
// Both strike without walking and aren't struck back at; kSage also fights with wit instead of
// attack.
constexpr int kBow = 10110503, kSage = 10110504;

using Cell = FightRecord::Cell;
using Blow = FightRecord::Blow;

/// A hero of that kind with nothing but his level.
Value heroOf(int64_t kind, int64_t level) {
  const Row row = tables.takeConfig("config/Data/hero/SysHero", kind);
  Value hero{{"sysHeroId", kind}, {"level", level}, {"growing", row["growing"]}, {"skillIds", Value::list({row["heroSkillId"]})}};
  reckonHero(hero);
  return hero;
}

/// A side with its units, and what they are worth together.
Value withUnits(Value side, const Value& units) {
  int64_t power = 0;
  for (auto& unit : units.items()) power += unit["fightPower"].num();
  side.set("teamPower", power), side.set("units", units);
  return side;
}

Value leader(const Value& user) {
  Value side{{"userId", user["userId"]}, {"teamName", user["userName"]}, {"level", user["usrLv"]}};
  for (auto name : {"icon", "guildName"})
    if (user.has(name)) side.set(name, user[name]);
  return side;
}

/// One battle: in each round everybody still standing acts once, both sides in turns.
class Battle {
 public:
  Battle(const Value& a, const Value& b, unsigned seed) : record_(a, b), chance_(seed) {
    for (int side = 0; side < 2; ++side)
      for (auto& unit : (side ? b : a)["units"].items()) add(side, int(unit["place"].num()), unit);
    // The sides alternate by place: 1, 11, 2, 12 and so on. The stable sort puts the first side
    // ahead because its units were added first.
    std::stable_sort(order_.begin(), order_.end(), [](int a, int b) { return a % 10 < b % 10; });
  }

  Value fight() {
    // Ends as soon as the first side has no unit left, even if it has a wall; the second side
    // holds on while its wall, id 20, has strength.
    while (round_ < kLongest && record_.stands(0) && (record_.stands(1) || record_.troops(20))) {
      record_.round();
      ++round_;
      for (int id : order_) ageEffects(id);
      for (int id : order_)
        if (record_.troops(id) && (record_.stands(side(id) ? 0 : 1) || record_.troops(wallAgainst(id)))) act(id);
    }
    return record_.told(!record_.stands(1) && !record_.troops(20));
  }

 private:
  /// An effect of a skill, or of an item, for as long as it lasts.
  struct Lasting {
    Row row;
    // Lowered when a round begins; the effect goes when it falls below 0. Laid with 2 in round 3,
    // it works for the rest of that round and in rounds 4 and 5, and is gone in round 6.
    int rounds;
  };
  struct Fighter {
    double attack, defence, body, wit;
    int64_t hit, dodge, crit, army;
    std::vector<int64_t> skills;
    std::vector<Lasting> effects;
  };

  void add(int side, int place, const Value& unit) {
    const int id = place + 10 * side;
    auto& fighter = fighters_[id];
    // Filled in the order of Fighter's fields: viewPower is the attack, viewSkill the defence,
    // viewIntel the body, viewStrategy the wit. The arm comes from the record, which has already
    // put in that of the hero's kind if the unit names none.
    fighter = {unit["viewPower"].real(), unit["viewSkill"].real(), unit["viewIntel"].real(), unit["viewStrategy"].real(),
               unit["addHit"].num(),     unit["addDodge"].num(),   unit["addCrit"].num(),    record_.unit(id).told["armyEntId"].num()};
    // Trained troops count for the arm from which they rose.
    const auto ranks = tables.takeConfig("config/Data/battle/Army", fighter.army).ids("parentEntId");
    if (!ranks.empty()) fighter.army = ranks[0];
    for (auto& skill : unit["skillIds"].items()) fighter.skills.push_back(skill.num());
    order_.push_back(id);
  }

  static int side(int id) { return id > 10; }
  static int wallAgainst(int id) { return side(id) ? 10 : 20; }
  // From 0 to sides - 1, so `roll(100) < 8` holds in 8 of 100 cases. A call uses up a number:
  // adding, dropping or moving a roll changes the fights that seeds give.
  int roll(int sides) { return int(chance_() % unsigned(sides)); }
  /// So many of a unit's troops as an effect names in percent.
  static int64_t partOf(int64_t troops, const Row& effect) { return int64_t(double(troops) * effect.real("Para1") / 100); }
  static Row skillRow(int64_t id) { return tables.takeConfig("config/Data/hero/HeroSkill", id); }

  bool suffersFrom(int id, std::string_view key) const {
    const auto& effects = fighters_.at(id).effects;
    return std::any_of(effects.begin(), effects.end(), [&](auto& effect) { return effect.row.text("effKey1") == key; });
  }
  /// A value with all effects on it: those with "ATTACK_ADD" and "ATTACK_DEC" in their key count for "ATTACK".
  double with(int id, double value, const std::string& name) const {
    // Effects multiply instead of adding up: two of 10 percent more make 1.21, and 20 more with 20
    // less make .96.
    for (auto& effect : fighters_.at(id).effects) {
      const auto& key = effect.row.text("effKey1");
      if (key.starts_with("EFF_" + name + "_ADD")) value *= 1 + effect.row.real("Para1") / 100;
      if (key.starts_with("EFF_" + name + "_DEC")) value *= 1 - effect.row.real("Para1") / 100;
    }
    return value;
  }

  /// All others of a side who still stand, the nearest to the front first.
  std::vector<int> standing(int which) const {
    // The unit that asks is in its own side's list, too. Units of the same column stay in the
    // order of their ids.
    std::vector<int> all;
    for (auto& [id, unit] : record_.units())
      if (side(id) == which && unit.troops > 0) all.push_back(id);
    std::stable_sort(all.begin(), all.end(), [&](int a, int b) { return ahead(a) < ahead(b); });
    return all;
  }
  /// How far a unit is from the other side's end of the field.
  int ahead(int id) const { return side(id) ? record_.unit(id).cell.x : 9 - record_.unit(id).cell.x; }

  /// Poison and the like at the beginning of a round; effects that run out leave the unit by themselves.
  void ageEffects(int id) {
    if (!record_.troops(id)) return;
    auto& effects = fighters_[id].effects;
    std::erase_if(effects, [](Lasting& effect) { return --effect.rounds < 0; });
    const auto full = record_.unit(id).full;
    for (auto& effect : effects)
      if (effect.row.text("effKey1") == "EFF_POISON_PER" && record_.troops(id)) record_.suffer(id, effect.row.num("effId"), partOf(full, effect.row));
    // Has to wait until the loop is over: a woken skill may lay an effect on this unit, and
    // growing the vector would break the iteration.
    wakes(id, "每回合");
  }

  void act(int id) {
    if (suffersFrom(id, "EFF_CONFUSION")) return;
    auto& me = fighters_[id];
    // With nothing but the wall left, the unit strikes it from wherever it gets to. The blow is a
    // third of its full strength, however few troops it has: 1000 gives 333.
    if (!record_.stands(!side(id))) {
      walk(id);
      return record_.attack(id, {{wallAgainst(id), int64_t(record_.unit(id).full / 3)}});
    }
    // The first skill that is due takes the place of the normal blow. The id shifts the round:
    // with a period of 3, unit 4 casts in rounds 2, 5, 8 and 11, unit 5 in 1, 4, 7 and 10.
    for (auto held : me.skills)
      if (const Row skill = skillRow(held); skill.num("roundPeriod") && (round_ + id) % skill.num("roundPeriod") == 0 && !suffersFrom(id, "EFF_SILENCE"))
        return cast(id, skill);
    if (me.army != kBow && me.army != kSage && !walk(id)) return;
    // Needs an enemy who stands, which the check above has made certain. Both blows of a chain go
    // to this target; if it falls, the second is left out.
    const int target = opposite(id);
    wakes(id, "攻击时", target);
    std::vector<Blow> all;
    // A chain, 8 of 100 attacks, doesn't go through to the unit behind. A single blow does so at
    // half strength in one of three cases, unless a kSage strikes it.
    const bool chain = roll(100) < 8;
    if (chain) record_.add("LianJiStartAction", id);
    for (int blows = chain ? 2 : 1; blows > 0 && record_.troops(target); --blows) {
      std::vector<Blow> hit{strike(id, target, 1)};
      // A charge can go through to whoever stands behind.
      for (int behind : standing(!side(id)))
        if (!chain && me.army != kSage && record_.unit(behind).cell == behindOf(target) && roll(3) == 0) hit.push_back(strike(id, behind, .5));
      // Must come before the blows are booked: mourn finds a deadly blow by comparing it with the
      // troops the target still has.
      mourn(hit);
      record_.attack(id, hit);
      all.insert(all.end(), hit.begin(), hit.end());
    }
    if (chain) record_.add("LianJiEndAction", id);
    answer(id, all);
  }

  /// Some skills work by themselves; each says first when it does. Those without an end add up.
  void wakes(int id, std::string_view when, int other = 0) {
    for (auto held : fighters_[id].skills) {
      const Row skill = skillRow(held);
      if (skill.num("roundPeriod") || !skill.text("skillDesc").starts_with(when)) continue;
      for (auto& effect : effectsOf(skill)) {
        const auto& key = effect.text("effKey1");
        // What strengthens goes to himself, the rest to `other`. Without another it is 0, which
        // has no troops, so such effects and counters come to nothing.
        const int whom = key.find("_ADD_") != key.npos ? id : other;
        // He may have fallen to a counter while answer was still going through his blows.
        if (!record_.troops(id)) return;
        if (key == "EFF_CURE_PER") record_.recover(id, effect.num("effId"), partOf(record_.unit(id).full, effect));
        else if (key == "EFF_COUNTER_PER") counter(id, other, effect.num("Para1"));
        else if (record_.troops(whom) && happens(key, effect)) lay(whom, effect);
      }
    }
  }
  /// Strikes back at whoever has come near.
  void counter(int id, int other, int64_t percent) {
    const auto army = fighters_[other].army;
    if (!record_.troops(other) || army == kBow || army == kSage || roll(100) >= percent) return;
    // Doesn't call answer, so a blow back can't wake another blow back.
    const std::vector<Blow> back{strike(id, other, 1)};
    mourn(back);
    record_.attack(id, back);
  }
  /// What blows wake in him and in those whom they hit.
  void answer(int id, const std::vector<Blow>& blows) {
    for (auto& blow : blows) {
      if (blow.lost > 0) wakes(id, "每次命中敌军");
      if (!record_.troops(blow.target)) {
        wakes(id, "每次击破敌军");
        continue;
      }
      if (blow.lost > 0) wakes(blow.target, "每次损失兵力");
      // A dodged blow wakes this, too, but nothing that depends on a loss.
      wakes(blow.target, "受到攻击时", id);
    }
  }

  /// The foremost enemy, best one in the same row.
  int opposite(int id) const {
    const auto enemies = standing(!side(id));
    const auto way = [&](int enemy) { return std::pair(ahead(enemy), std::abs(record_.unit(enemy).cell.y - record_.unit(id).cell.y)); };
    // The column decides first, then the distance between the rows; among equals the lowest id
    // wins. There must be an enemy who stands, so callers check that before.
    return *std::min_element(enemies.begin(), enemies.end(), [&](int a, int b) { return way(a) < way(b); });
  }
  Cell behindOf(int id) const {
    const auto cell = record_.unit(id).cell;
    return {cell.x + (side(id) ? 1 : -1), cell.y};
  }

  /// Goes up to the enemy's first row, or as near as the others leave room; false if a blow doesn't reach from there.
  bool walk(int id) {
    const int step = side(id) ? -1 : 1;
    const auto enemies = standing(!side(id));
    // The column just before the enemy: against one in column 6 the first side walks to 5. Without
    // enemies it is the far end, 8 or 1.
    const int goal = enemies.empty() ? (side(id) ? 1 : 8) : record_.unit(opposite(id)).cell.x - step;
    std::vector<Cell> way;
    for (Cell at = record_.unit(id).cell; at.x != goal && (goal - at.x) * step > 0;) {
      // Straight on if there is room, else aslant past whoever stands in the way.
      Cell next{-1, -1};
      // `next` keeps the first free cell, so straight on goes before aslant. In the outer rows
      // both slants are the same one, towards the middle.
      for (int aside : {0, at.y == 0 ? 1 : -1, at.y == 2 ? -1 : 1})
        if (const Cell to{at.x + step, at.y + aside}; next.x < 0 && to.y >= 0 && to.y < 3 && free(to)) next = to;
      if (next.x < 0) break;
      way.push_back(at = next);
    }
    record_.walk(id, way);
    // One column short of the goal is near enough: with the goal at 5, a unit in 4 strikes and one
    // in 3 doesn't. The cell is read after the record has moved the unit.
    return (goal - record_.unit(id).cell.x) * step <= 1;
  }
  bool free(Cell cell) const {
    const auto& all = record_.units();
    return std::none_of(all.begin(), all.end(), [&](auto& unit) { return unit.second.troops > 0 && unit.second.cell == cell; });
  }

  Blow strike(int id, int target, double share) {
    // Reckons the blow without taking any troops; that happens when the record books it.
    const auto &me = fighters_[id], &other = fighters_[target];
    const double dodge = with(target, double(other.dodge), "DODGE"), hit = with(id, double(me.hit), "HIT");
    // In percent: dodge 20 against hit 10 gives 5 + 5 = 10.
    if (roll(100) < 5 + (dodge - hit) / 2) return {target, 0, FightRecord::kDodged};
    const bool byWit = me.army == kSage;
    const double strength = byWit ? with(id, me.wit, "AGILITY") : with(id, me.attack, "ATTACK");
    const double guard = with(target, ((byWit ? other.wit : other.defence) + other.body) / 2, byWit ? "STRENGTH" : "DEFENSE");
    // Three tenths of the full strength, falling towards .4 of that as the troops dwindle: 500
    // left of 1000 give 300 * .7 = 210.
    double lost = double(record_.unit(id).full) * .3 * (.4 + .6 * double(record_.troops(id)) / double(record_.unit(id).full));
    // The ratio counts from a fifth to five times, and the roll spreads the loss from 90 to 110
    // percent. Strength 150 against guard 100 makes 315 of the 210, before the spread.
    lost *= std::clamp(strength / std::max(guard, 1.0), .2, 5.0) * share * (90 + roll(21)) / 100;
    for (Row relation : tables.requireConfig("config/Data/battle/ArmyAttackRelation"))
      if (relation.num("atkArmyType") == me.army && relation.num("dfcArmyType") == other.army) lost *= relation.real("factor");
    const bool critical = roll(100) < 5 + me.crit / 2;
    // At least 1, so that a loss of 0 means a dodged blow; answer tells them apart by that.
    return {target, std::max<int64_t>(1, int64_t(critical ? lost * 1.6 : lost)), critical ? FightRecord::kCritical : 0};
  }

  static std::vector<Row> effectsOf(const Row& skill) {
    std::vector<Row> effects;
    for (Row relation : tables.takeConfigByProperty("config/Data/hero/HeroSkillEffectRela", "skillId", skill["entId"]))
      effects.push_back(tables.takeConfig("config/Data/hero/HeroSkillEffect", relation["effId"]));
    return effects;
  }

  /// Whom a skill is meant for, by the codes of its table.
  std::vector<int> targets(int id, const Row& skill) {
    const auto enemies = standing(!side(id)), own = standing(side(id));
    const int first = opposite(id);
    std::vector<int> chosen;
    const auto those = [&](auto&& wanted) { std::copy_if(enemies.begin(), enemies.end(), std::back_inserter(chosen), wanted); };
    // The lists are sorted from the front, so enemies.back() is in the rearmost column. cast takes
    // the side of the first entry for that of them all: a new code has to choose somebody, and
    // from one side.
    switch (skill.num("target")) {
      case 10: return {id};
      case 11: return {*std::min_element(own.begin(), own.end(), [&](int a, int b) { return record_.troops(a) < record_.troops(b); })};
      case 17: return own;
      case 22:
      case 23:
        chosen = enemies;
        while (int64_t(chosen.size()) > skill.num("targetNum")) chosen.erase(chosen.begin() + roll(int(chosen.size())));
        return chosen;
      case 24: those([&](int enemy) { return ahead(enemy) == ahead(enemies.back()); }); return chosen;
      case 25: those([&](int enemy) { return ahead(enemy) == ahead(first); }); return chosen;
      case 26: those([&](int enemy) { return record_.unit(enemy).cell.y == record_.unit(first).cell.y; }); return chosen;
      case 27: return enemies;
      default: return {first};
    }
  }

  void cast(int id, const Row& skill) {
    const auto aims = targets(id, skill);
    const bool own = side(aims.front()) == side(id);
    const auto effects = effectsOf(skill);
    std::vector<Blow> blows;
    for (auto& effect : effects)
      if (effect.text("effKey1") == "EFF_DAMAGE_SKILL_PER")
        for (int aim : aims) blows.push_back(strike(id, aim, 1 + effect.num("Para1") / 100.0));
    mourn(blows);
    record_.skill(id, skill.num("entId"), blows);
    // Comes after the damage, so that units which fell to it get no effects.
    for (auto& effect : effects) {
      const auto& key = effect.text("effKey1");
      const auto& told = skill.text("skillDesc");
      // What strengthens is for the own side, whomever the skill strikes.
      const bool good = key.find("_ADD_") != key.npos || key == "EFF_CURE_PER";
      // In a skill against enemies a good effect goes to the caster, or to his whole side if the
      // description has these words. The rest goes to the aims.
      const auto whom = own || !good ? aims : told.find("我方全体") != told.npos ? standing(side(id)) : std::vector{id};
      for (int one : whom) {
        if (!record_.troops(one)) continue;
        if (key == "EFF_CURE_PER") record_.heal(id, one, partOf(record_.unit(one).full, effect));
        else if (key == "EFF_DISPEL") dispel(one, own);
        else if (key != "EFF_DAMAGE_SKILL_PER" && happens(key, effect)) lay(one, effect);
      }
    }
    wakes(id, "每次施放计策");
    answer(id, blows);
  }
  // Silence and confusion succeed in `Para1` of 100 cases; other effects are certain and use no
  // roll.
  bool happens(std::string_view key, const Row& effect) { return (key != "EFF_SILENCE" && key != "EFF_CONFUSION") || roll(100) < effect.num("Para1"); }

  void lay(int id, const Row& effect) {
    const int rounds = effect.num("round") ? int(effect.num("round")) : kLongest;
    auto& effects = fighters_[id].effects;
    // An effect with an end is renewed when it is laid again, not doubled.
    if (effect.num("round")) std::erase_if(effects, [&](Lasting& old) { return old.row == effect; });
    effects.push_back({effect, rounds});
    record_.effect(id, effect.num("effId"), rounds + 1);  // it goes when the round after its last one begins
  }
  /// Takes what harms off a friend, what helps off an enemy.
  void dispel(int id, bool harm) {
    std::erase_if(fighters_[id].effects, [&](Lasting& effect) {
      // With `harm` those without "_ADD_" go, otherwise those with it.
      if ((effect.row.text("effKey1").find("_ADD_") == std::string::npos) != harm) return false;
      record_.endEffect(id, effect.row.num("effId"));
      return true;
    });
  }

  /// Some gain from each death: what they get is told before the blow that kills.
  void mourn(const std::vector<Blow>& blows) {
    const auto hit = [&](int id, int64_t atLeast) {
      return std::any_of(blows.begin(), blows.end(), [&](auto& blow) { return blow.target == id && blow.lost >= atLeast; });
    };
    if (std::none_of(blows.begin(), blows.end(), [&](auto& blow) { return hit(blow.target, record_.troops(blow.target)); })) return;
    // Units of both sides wake, once for the whole list of blows however many fall; those who are
    // aimed at themselves don't, even if they dodge.
    for (int id : order_)
      if (record_.troops(id) && !hit(id, 0)) wakes(id, "战场上每有");
  }

  FightRecord record_;
  std::mt19937 chance_;
  std::map<int, Fighter> fighters_;
  std::vector<int> order_;
  int round_ = 0;
};
}  // namespace

Value fight(const Value& a, const Value& b, unsigned seed) { return Battle(a, b, seed).fight(); }

Value lineUp(const Value& user, const Value& troop, const Value& heroes) {
  constexpr int kSecondSkill = 6;  // the slot whose book brings it
  Value units = Value::list();
  const auto places = tables.takeConfig("config/Data/battle/Formation", troop["formationId"]).ids("positionConf");
  // Places marked 1 use up the hero ids in turn: with 1, 0, 1 the second id stands on place 3. An
  // id of 0 leaves its place empty.
  for (size_t place = 0, next = 0; place < places.size(); ++place) {
    if (places[place] != 1) continue;
    const auto id = troop["heroIds"].at(next++).num();
    for (auto& hero : heroes.items()) {
      if (!id || hero["heroId"].num() != id) continue;
      auto& unit = units.push(hero);
      unit.set("place", place + 1);
      for (auto& worn : hero["heroEquipList"].items())
        if (const auto skill = data::ItemConfig::of(worn["entId"].num()).equip["skillId"]; worn["pos"].num() == kSecondSkill && skill.num())
          unit.set("skillIds", Value::list({hero["skillIds"].at(0), skill}));
    }
  }
  return withUnits(leader(user), units);
}

Value lineUp(const Value& user, const std::vector<int64_t>& kinds, int level) {
  Value units = Value::list();
  for (size_t i = 0; i < kinds.size() && i < 5; ++i)
    if (kinds[i]) units.push(heroOf(kinds[i], level)).set("place", 2 * i + 1);
  return withUnits(leader(user), units);
}

Value lineUp(const Value& person) {
  // Level 45 gives 3 + 2 = 5, so heroes rated 5 and 4 are taken; 6 is the highest.
  const auto level = std::max<int64_t>(1, person["usrLv"].num()), best = std::min<int64_t>(6, 3 + level / 20);
  std::vector<int64_t> known, kinds;
  for (Row kind : tables.requireConfig("config/Data/hero/SysHero"))
    if (kind.num("evaluate") == best || kind.num("evaluate") == best - 1) known.push_back(kind.num("entId"));
  // Start and steps come from the user id alone, so the same person at the same level gets the
  // same heroes. Level 7 gives 1 + 2 = 3 of them.
  for (auto n = person["userId"].num() * 7; kinds.size() < size_t(std::min<int64_t>(5, 1 + level / 3)); n += 3) {
    const auto kind = known[size_t(n) % known.size()];
    if (std::find(kinds.begin(), kinds.end(), kind) == kinds.end()) kinds.push_back(kind);
  }
  return lineUp(person, kinds, int(level));
}

Value npcUnit(int64_t npcHeroId, int place) {
  const Row hero = tables.takeConfig("config/Data/battle/NPCHero", npcHeroId);
  Value unit = heroOf(hero.num("sysHeroId"), hero.num("level"));
  unit.set("place", place), unit.set("npcHeroId", npcHeroId), unit.set("name", hero["name"]), unit.set("armyEntId", hero["armyEntId"]);
  // Replaces the skill that heroOf gave by those of the row; a 0 there is no skill.
  Value& skills = unit.set("skillIds", Value::list());
  for (auto skill : {"combatSkillId", "combatSkillId1"})
    if (hero.num(skill)) skills.push(hero[skill]);
  return unit;
}

Value npcLineUp(int64_t npcId) {
  const Row npc = tables.takeConfig("config/Data/battle/NPCDefine", npcId);
  Value::List units;
  int64_t power = 0;
  for (int place = 1; place <= 9; ++place)
    if (const auto id = npc.num("heroId" + std::to_string(place)); tables.takeConfig("config/Data/battle/NPCHero", id))
      power += units.emplace_back(npcUnit(id, place))["fightPower"].num();
  // Scales the units until their power adds up to `combatPower`, less what the division drops:
  // with 3000 there and a sum of 2000, a value of 80 becomes 120. Without units the loop doesn't
  // run, so nothing is divided by 0.
  for (auto& unit : units)
    for (auto name : {"viewPower", "viewSkill", "viewIntel", "viewStrategy", "viewLead", "fightPower"})
      unit.set(name, unit[name].num() * npc.num("combatPower") / power);
  return {{"teamName", npc["npcName"]},
          {"icon", npc["iconPath"]},
          {"level", npc["level"]},
          {"teamPower", npc["combatPower"]},
          {"wall", kWallPerLevel * tables.takeConfig("config/Data/battle/NPCHero", npc["npcDefenceId"]).num("level")},
          {"units", Value::list(std::move(units))}};
}

Value withShare(Value side, int64_t values, int64_t men) {
  Value units = Value::list();
  for (Value unit : side["units"].items()) {
    // `viewLead`, the troops, shrinks twice: 1000 with 50 percent of the values and 50 of the men
    // becomes 500, then 250. One man at least is left, so that the unit stands. `teamPower` and
    // `wall` stay as they were.
    for (auto value : {"viewLead", "viewPower", "viewSkill", "viewIntel", "viewStrategy"}) unit.set(value, unit[value].num() * values / 100);
    unit.set("viewLead", std::max<int64_t>(1, unit["viewLead"].num() * men / 100));
    units.push(unit);
  }
  side.set("units", units);
  return side;
}
