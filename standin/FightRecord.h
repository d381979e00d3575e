#pragma once
#include <map>
#include <string_view>
#include <vector>

#include "engine/Value.h"

/// Writes a fight down as the client replays it, and keeps the count: who has how many troops left, who did how much.
/// Units are called by their place in the formation, 1 to 9, those of the second side by 10 more; 10 and 20 are the walls.
/// ```
/// FightRecord fight(mine, npcLineUp(20060101));
/// fight.round();
/// fight.walk(1, {{4, 0}, {5, 0}});
/// fight.attack(1, {{13, 300, FightRecord::kCritical}});
/// fight.skill(4, skillNamed("火烧连营"), {{11, 250}, {12, 300}});
/// return fight.told();
/// ```
class FightRecord {
 public:
  static constexpr int kDodged = 2, kCritical = 3, kUntouched = 4;
  struct Cell {
    int x = 0, y = 0;  // column 0 to 9 and row 0 to 2, as messages count them
    bool operator==(const Cell&) const = default;
  };
  /// What a blow costs one unit. More than it has left becomes what it has left.
  struct Blow {
    int target;
    int64_t lost;
    int type = 0;
  };
  struct Unit {
    Value told;  // what the client is told of it, but for the counts
    Cell cell;
    int64_t troops = 0, full = 0, hurt = 0, regained = 0, byBlows = 0, bySkills = 0;
    int skills = 0;
  };

  /// Two line-ups (see Fight.h) on their first cells.
  FightRecord(const Value& a, const Value& b);

  /// Opens the next round.
  void round();
  /// Walks over the cells to the last of them.
  void walk(int unit, const std::vector<Cell>& way);
  void attack(int unit, const std::vector<Blow>& blows);
  void skill(int unit, int64_t skillId, const std::vector<Blow>& blows);
  /// An effect on the unit costs or gives troops. Who has all his troops gains nothing, and nothing is told.
  void suffer(int unit, int64_t effId, int64_t lost);
  void recover(int unit, int64_t effId, int64_t hp);
  /// Gives troops to the target, for several at once.
  void heal(int unit, int target, int64_t hp);
  /// Puts an effect on the unit for some rounds, or takes it off.
  void effect(int unit, int64_t effId, int rounds);
  void endEffect(int unit, int64_t effId);
  /// Any other action, as the message has it.
  void add(const char* action, int unit, Value fields = Value::table());

  /// All units, the fallen too, without the walls.
  const std::map<int, Unit>& units() const { return units_; }
  const Unit& unit(int id) const { return units_.at(id); }
  /// Troops left to a unit or wall; 0 for one that isn't there.
  int64_t troops(int id) const;
  /// True while a side has a unit with troops left.
  bool stands(int side) const;

  /// The body of "GetCombatRes". The first side has won if the second has nobody left, or if `won` says so.
  Value told(bool won = false) const;

 private:
  Unit* find(int id);
  int64_t gain(int id, int64_t hp);
  Value lose(int id, const Blow& blow, int64_t Unit::* count);
  Value side(int which) const;
  std::map<int, Unit> units_, walls_;
  Value sides_[2];
  std::vector<Value::List> rounds_{1};
  int round_ = 0;
};

/// The first level of the skill of that name.
int64_t skillNamed(std::string_view name);
