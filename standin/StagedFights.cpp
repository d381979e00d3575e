/*
 * Writes fight records by hand, move by move, where a certain picture is wanted, rather than
 * working out who would win. Each script builds a FightRecord from two line-ups, adds rounds,
 * walks, blows and effects in the order in which they are to be seen, and returns what told()
 * makes of them. Units of the first side go by their place, those of the second by their place
 * plus 10. Damage is mostly a share of the target's full strength, so one script suits weak and
 * strong line-ups. shownFight() picks the record for an id.
 */
#include "StagedFights.h"

#include "FightRecord.h"

#include "Fight.h"

namespace {
using Blow = FightRecord::Blow;
constexpr int kDodged = FightRecord::kDodged, kCritical = FightRecord::kCritical, kUntouched = FightRecord::kUntouched;
constexpr int64_t kBreach = 100201, kSilence = 100601, kShield = 102301;  // effects with a figure: a broken shield, a closed mouth, a guard

/// Has a unit know one more skill.
Value knowing(Value side, int place, const char* skill) {
  // The units are gathered into a new list that replaces the old one; a place that nobody holds
  // adds no skill.
  Value units = Value::list();
  for (Value unit : side["units"].items()) {
    if (unit["place"].num() == place) {
      Value skills = unit["skillIds"];
      skills.push(skillNamed(skill));
      unit.set("skillIds", skills);
    }
    units.push(unit);
  }
  side.set("units", units);
  return side;
}

// Rounded down: half of a full strength of 1001 is 500. Two halves may therefore leave one man
// standing, so the scripts let a unit fall by a whole share or by parts that add up to more than
// 1.
int64_t share(const FightRecord& fight, int unit, double part) { return int64_t(double(fight.unit(unit).full) * part); }
}  // namespace

Value lostFight(const Value& a, const Value& b) {
  // The places 1, 3 and 5 of the second side are the units 11, 13 and 15 below.
  FightRecord fight(a, knowing(knowing(knowing(b, 1, "武神英魂"), 3, "浴血"), 5, "丈八蛇矛"));
  fight.round();
  fight.walk(11, {{5, 0}, {4, 0}});
  fight.attack(11, {{1, share(fight, 1, .7), kCritical}, {7, share(fight, 7, .2)}});
  // The same effect comes twice on unit 1, so that it is seen both arriving and being renewed.
  fight.effect(1, kBreach, 2);
  fight.effect(1, kBreach, 3);
  fight.effect(11, kShield, 2);
  fight.attack(1, {{15, share(fight, 15, .1)}});
  fight.attack(5, {{15, share(fight, 15, .12)}});
  fight.attack(3, {{13, share(fight, 13, .5)}});
  fight.effect(5, kSilence, 1);
  fight.recover(13, 210007, share(fight, 13, .2));  // held back until somebody falls
  fight.attack(17, {{1, share(fight, 1, 1)}});
  fight.round();
  fight.suffer(7, 105201, share(fight, 7, .1));
  fight.skill(17, skillNamed("回春"), {});
  for (int unit : {11, 13, 15}) fight.heal(17, unit, share(fight, unit, .08));
  fight.endEffect(11, kShield);
  fight.attack(9, {{11, 0, kDodged}});
  fight.recover(13, 210007, share(fight, 13, .1));
  fight.skill(15, skillNamed("箭雨纷飞"), {{3, share(fight, 3, 1), kCritical}, {5, share(fight, 5, .6)}, {7, share(fight, 7, .5)}, {9, 1, kUntouched}});
  fight.round();
  fight.recover(13, 210007, share(fight, 13, .1));
  // Units 1 and 3 have taken a whole share before this; the three others of the first side take
  // theirs here, which ends the fight.
  fight.skill(19, skillNamed("九天落雷"), {{5, share(fight, 5, 1)}, {7, share(fight, 7, 1)}, {9, share(fight, 9, 1), kCritical}});
  return fight.told();
}

Value skillsFight(const Value& a, const Value& b) {
  FightRecord fight(a, b);
  fight.round();
  fight.walk(17, {{9, 0}});  // so that the enemies stand in the columns 6, 7 and 9
  // None of these blows reaches a whole share. Unit 11 falls only with the next skill on it, as .5
  // + .6 is more than 1.
  fight.skill(7, skillNamed("火烧连营"), {{11, share(fight, 11, .5)}, {13, share(fight, 13, .5)}, {15, share(fight, 15, .6)}, {17, share(fight, 17, .5)}});
  fight.attack(11, {{3, share(fight, 3, .3)}});
  fight.skill(1, skillNamed("横扫千军"), {{11, share(fight, 11, .6)}, {13, share(fight, 13, .6)}});
  fight.round();
  fight.skill(9, skillNamed("整军待发"), {});
  fight.skill(15, skillNamed("同仇敌忾"), {});
  // The start and the end have to enclose both blows of unit 5, and name that same unit.
  fight.add("LianJiStartAction", 5);
  fight.attack(5, {{15, share(fight, 15, .2)}});
  fight.attack(5, {{15, share(fight, 15, .3), kCritical}});
  fight.add("LianJiEndAction", 5);
  fight.skill(3, skillNamed("重击"), {{17, share(fight, 17, .6)}});
  fight.attack(1, {{19, share(fight, 19, 1), kCritical}});
  return fight.told();
}

Value siegeFight(const Value& a, const Value& b) {
  Value left = a, right = b;
  // The walls must be set before the record is built from the two sides.
  left.set("wall", 5000), right.set("wall", 4000);
  FightRecord fight(left, right);
  fight.round();
  fight.walk(1, {{4, 0}, {5, 0}});
  fight.attack(1, {{11, share(fight, 11, .6)}});
  // Walls are the units 10 and 20 and take plain numbers, not shares: 1500 + 3000 is more than the
  // 4000 of the right wall, while 900 leaves most of the left one's 5000.
  fight.attack(5, {{20, 1500}});
  fight.attack(15, {{10, 900}});
  fight.attack(5, {{20, 3000}});
  return fight.told(true);
}

/// A new player's first fight: the great heroes of his time stand by him, and each shows what he can do.
static Value firstFight(Value a) {
  const Value heroes = lineUp({}, {80004007, 80004003, 80004006, 80004014, 80004004}, 40);
  // Only the heroes and their power are replaced; whatever else the player's side holds stays his.
  a.set("units", heroes["units"]), a.set("teamPower", heroes["teamPower"]);
  FightRecord fight(a, lineUp({{"userId", 4100}, {"userName", "黄巾军"}}, {80001002, 80002001, 80001003, 80001001, 80002004}, 30));
  fight.round();
  fight.walk(3, {{4, 0}, {5, 0}});
  fight.attack(3, {{11, share(fight, 11, .4), kCritical}});
  fight.attack(13, {{3, share(fight, 3, .1)}});
  fight.skill(9, skillNamed("火烧连营"), {{11, share(fight, 11, .4)}, {13, share(fight, 13, .4)}, {15, share(fight, 15, .4)}, {17, share(fight, 17, .4)}});
  fight.attack(15, {{1, 0, kDodged}});
  fight.skill(1, skillNamed("横扫千军"), {{11, share(fight, 11, 1)}, {13, share(fight, 13, .5)}});
  fight.round();
  fight.skill(
      5, skillNamed("箭雨纷飞"), {{13, share(fight, 13, 1), kCritical}, {15, share(fight, 15, .4)}, {17, share(fight, 17, .5)}, {19, share(fight, 19, .6)}});
  fight.skill(7, skillNamed("九天落雷"), {{15, share(fight, 15, 1)}, {17, share(fight, 17, 1)}, {19, share(fight, 19, 1), kCritical}});
  return fight.told();
}

Value shownFight(const std::string& id, const Value& a) {
  const Value b = lineUp({{"userId", 4000}, {"userName", "曹子桓"}}, {80003004, 80003001, 80003008, 80003009, 80002004}, 40);
  const std::pair<const char*, int> kinds[] = {{"siege", 1}, {"war", 50}, {"mine", 98}, {"spar", 2}, {"C_27c974f7-0175-4602-b190-a9180ff604ea", 1}};
  for (auto [name, type] : kinds) {
    if (id != name) continue;
    // The id is asked before the type, because "siege" has type 1 as well and would otherwise
    // become the first fight.
    Value record = id == "siege" ? siegeFight(a, b)
                   : type == 1   ? firstFight(a)
                                 : fight(a, lineUp({{"userId", 4001}, {"userName", "曹子建"}}, {80001001, 80001002}, 20), unsigned(type));
    record.set("combatId", id), record.set("combatType", type);
    return record;
  }
  return {};
}
