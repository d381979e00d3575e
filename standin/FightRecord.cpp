/*
 * Keeps the record of a fight: where the units stand, how many troops they have left, and the
 * actions, round by round. Whoever uses it decides what happens and reports it in the order in
 * which it is to be told; calls that change troops or cells also add the action for it, so that
 * the two agree. Losses go through lose and healing through gain, which cut the numbers to what is
 * possible. told puts everything together, with the sums that side draws up for each team.
 */
#include "FightRecord.h"

#include <algorithm>

#include "game/Tools/Tables.h"

namespace {
// Ids thus run from 1 to 9 and from 11 to 19, which leaves 10 and 20 for the walls.
constexpr int kSecondSide = 10;  // is added to its units' places

Value cellOf(FightRecord::Cell cell) { return {{"x", cell.x}, {"y", cell.y}}; }

/// Column and row of a place: the front rows stand in the columns 3 and 6.
FightRecord::Cell firstCell(int side, int place) {
  // Place 5 is one behind the front: column 2 on the first side, 7 on the second, row 1.
  const int behind = (place - 1) / 3;
  return {side ? 6 + behind : 3 - behind, (place - 1) % 3};
}

/// What the client is told of a unit: enemies of the tables go by their row there, heroes by their kind.
Value tellUnit(int id, const Value& unit) {
  const bool npc = unit.has("npcHeroId");
  const Row kind = Tables().takeConfig("config/Data/hero/SysHero", unit["sysHeroId"]);
  Value told{{"unitId", id}, {"heroId", unit[npc ? "npcHeroId" : "sysHeroId"]}, {"unitType", npc ? 2 : 1}, {"level", unit["level"]}};
  // The unit's own name and arm go before those of its kind.
  for (auto name : {"name", "armyEntId"}) told.set(name, unit.has(name) ? unit[name] : kind[name]);
  if (unit.has("skillIds")) told.set("skillIds", unit["skillIds"]);
  return told;
}
}  // namespace

FightRecord::FightRecord(const Value& a, const Value& b) : sides_{a, b} {
  for (int side = 0; side < 2; ++side) {
    for (auto& unit : sides_[side]["units"].items()) {
      const int place = int(unit["place"].num()), id = place + kSecondSide * side;
      auto& known = units_[id] = {tellUnit(id, unit), firstCell(side, place)};
      known.troops = known.full = unit["viewLead"].num();
      add("InitPosAction", id, {{"initPos", cellOf(known.cell)}});
    }
    const int wall = kSecondSide * (side + 1);
    // A wall is kept like a unit, but without a cell of its own. With strength 0 there is none,
    // and troops gives 0 for its id.
    if (const auto strength = sides_[side]["wall"].num()) walls_[wall] = {{{"unitId", wall}}, {}, strength, strength};
  }
}

FightRecord::Unit* FightRecord::find(int id) {
  // Units are asked first, then walls; an unknown id, such as 0 for nobody, gives null.
  if (const auto unit = units_.find(id); unit != units_.end()) return &unit->second;
  const auto wall = walls_.find(id);
  return wall == walls_.end() ? nullptr : &wall->second;
}

int64_t FightRecord::troops(int id) const {
  const auto unit = const_cast<FightRecord*>(this)->find(id);
  return unit ? unit->troops : 0;
}

bool FightRecord::stands(int side) const {
  // Walls don't count here; whoever needs them asks troops for their id.
  const auto stands = [&](auto& unit) { return (unit.first > kSecondSide) == bool(side) && unit.second.troops > 0; };
  return std::any_of(units_.begin(), units_.end(), stands);
}

void FightRecord::add(const char* action, int unit, Value fields) {
  fields.set("action", action);
  // 0 stands for no unit and leaves `unitId` out.
  if (unit) fields.set("unitId", unit);
  rounds_.back().push_back(std::move(fields));
}

void FightRecord::round() {
  // The first round opens no new list: its actions follow the starting positions in the one that
  // is already there.
  if (round_++) rounds_.emplace_back();
  add("RoundAction", 0, {{"round", round_}});
}

void FightRecord::walk(int unit, const std::vector<Cell>& way) {
  if (way.empty()) return;
  Value cells = Value::list();
  for (auto cell : way) cells.push(cellOf(cell));
  add("MoveAction", unit, {{"posList", cells}});
  if (auto walker = find(unit)) walker->cell = way.back();
}

/// Takes the troops and tells the loss; it counts for the unit's own `hurt` and for `by`'s account.
Value FightRecord::lose(int id, const Blow& blow, int64_t Unit::* count) {
  const auto target = find(blow.target);
  // No more than the target has: 500 against 300 left takes and tells 300, and the accounts get
  // that number, too. An `id` of 0 or a null `count`, as suffer passes them, credits nobody.
  const auto lost = target ? std::clamp<int64_t>(blow.lost, 0, target->troops) : blow.lost;
  if (target) target->troops -= lost, target->hurt += lost;
  if (const auto by = find(id); by && count) by->*count += lost;
  Value told{{"unitId", blow.target}, {"lost", lost}};
  if (blow.type) told.set("type", blow.type);
  return told;
}

void FightRecord::attack(int unit, const std::vector<Blow>& blows) {
  Value result = Value::list();
  for (auto& blow : blows) result.push(lose(unit, blow, &Unit::byBlows));
  add("AttackAction", unit, {{"result", result}});
}

void FightRecord::skill(int unit, int64_t skillId, const std::vector<Blow>& blows) {
  Value results = Value::list();
  for (auto& blow : blows) results.push(lose(unit, blow, &Unit::bySkills)).set("action", "LostHpAction");
  if (const auto caster = find(unit)) ++caster->skills;
  Value fields{{"skillId", skillId}};
  // A skill without blows is told and counted as well, just without `results`.
  if (!blows.empty()) fields.set("results", results);
  add("FireSkillAction", unit, fields);
  add("EndSkillFireAction", unit, {{"skillId", skillId}});
}

void FightRecord::suffer(int unit, int64_t effId, int64_t lost) {
  add("DesDotEffectAction", unit, {{"effId", effId}, {"result", Value::list({lose(0, {unit, lost}, nullptr)})}});
}

int64_t FightRecord::gain(int id, int64_t hp) {
  const auto unit = find(id);
  if (!unit) return hp;
  // No more than is missing: 300 for a unit with 900 of 1000 gives 100. It would raise a fallen
  // unit, too, so callers ask for its troops first, as Battle does.
  hp = std::clamp<int64_t>(hp, 0, unit->full - unit->troops);
  unit->troops += hp, unit->regained += hp;
  return hp;
}

void FightRecord::recover(int unit, int64_t effId, int64_t hp) {
  // A unit at full strength gains nothing, and then nothing is told.
  if ((hp = gain(unit, hp))) add("AddDotEffectAction", unit, {{"effId", effId}, {"result", {{"targetId", unit}, {"hp", hp}}}});
}

void FightRecord::heal(int unit, int target, int64_t hp) {
  if ((hp = gain(target, hp))) add("AddHpAction", unit, {{"targetId", target}, {"hp", hp}});
}

void FightRecord::effect(int unit, int64_t effId, int rounds) { add("AddSkillEffectAction", unit, {{"effId", effId}, {"round", rounds}}); }

void FightRecord::endEffect(int unit, int64_t effId) { add("RemoveSkillEffectAction", unit, {{"effId", effId}}); }

Value FightRecord::side(int which) const {
  Value told = Value::table(), units = Value::list(), walls = Value::list();
  for (auto name : {"userId", "teamName", "guildName", "icon", "level", "teamPower"})
    if (sides_[which].has(name)) told.set(name, sides_[which][name]);
  int64_t full = 0, left = 0;
  for (auto& [id, unit] : units_) {
    if ((id > kSecondSide) != bool(which)) continue;
    Value all = unit.told;
    const auto count = [&](const char* name, int64_t number) { all.set(name, number); };
    count("initArmyNum", unit.full), count("totalArmyNum", unit.full), count("currArmyNum", unit.troops);
    count("totalHurt", unit.hurt), count("addArmyNum", unit.regained), count("skillFireNum", unit.skills);
    count("commonDpsHurt", unit.byBlows), count("skillDpsHurt", unit.bySkills);
    units.push(all);
    full += unit.full, left += unit.troops;
  }
  // A wall tells its full strength, not what is left of it, and isn't part of the sums above.
  if (const auto wall = walls_.find(kSecondSide * (which + 1)); wall != walls_.end())
    walls.push({{"unitId", wall->first}, {"initArmyNum", wall->second.full}, {"totalArmyNum", wall->second.full}});
  // 1 is for a second side without a user id, such as an enemy of the tables.
  told.set("teamType", which && !told["userId"].truthy() ? 1 : 0);
  told.set("initArmyNum", full), told.set("totalArmyNum", full), told.set("remainArmyNum", left);
  told.set("units", units), told.set("walls", walls);
  return told;
}

Value FightRecord::told(bool won) const {
  Value rounds = Value::list();
  for (auto& actions : rounds_) rounds.push({{"msgList", Value::list(actions)}});
  return {{"round", round_}, {"winType", won || !stands(1) ? 1 : 2}, {"attacker", side(0)}, {"defender", side(1)}, {"actions", rounds}};
}

int64_t skillNamed(std::string_view name) {
  // Of several skills with this name the first row counts; 0 means that there is none.
  const auto rows = Tables().takeConfigByProperty("config/Data/hero/HeroSkill", "skillName", name);
  return rows.empty() ? 0 : rows[0].num("entId");
}
