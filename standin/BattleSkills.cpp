// The skills of charms and officials in a battle.
#include <algorithm>

#include "Battle.h"
#include "Government.h"
#include "Realm.h"
#include "engine/Clock.h"

namespace {
enum { kHearten = 1, kCallSouls = 6, kHold = 7, kCallSoulsToo = 10 };  // these work at once, all others for a while

Row skillRow(int64_t id) { return tables.takeConfig("config/Data/battle/WarSkill", id); }
/// Whether a charm brings it, not an office.
bool isOfCharm(int64_t skill) { return skill == ent::gvgMoveSkillId || skill == ent::gvgAttackSkillId; }
}  // namespace

/// What those skills add for somebody now, in percent.
int64_t Battle::aid(const Unit& unit, std::initializer_list<int64_t> skills) {
  int64_t percent = 0;
  for (const int64_t id : skills)
    if (const auto held = unit.skills.find(id); held != unit.skills.end() && held->second > deviceTime()) percent += skillRow(id).num("eff");
  return percent;
}

/// Whether a city has somebody of that name as its governor.
bool Battle::governs(const Value& userName) {
  const auto& cities = me_.of<Realm>().cities;
  return std::any_of(cities.begin(), cities.end(), [&](auto& city) { return city.second["winName"] == userName; });
}

/// Who of his side uses the skill of an office: its holder, if he is there; the player does so himself. No window names those who hold the two
/// lowest ones, and the starter is to see them all: there it may be anybody.
Battle::Unit* Battle::official(int64_t office) {
  const int64_t holder = officialOf(me_, countries_[hisSide()], office)["userId"].num();
  for (auto& [id, unit] : units_)
    if (unit.side == hisSide() && (office == kGovernor ? governs(unit.who["userName"]) : id == holder))
      return &unit == himself() || unit.alive > deviceTime() ? nullptr : &unit;
  const bool known = office <= kOfCountry || office == kGovernor;
  return known && !me_.hasPast() ? nullptr : &somebody(hisSide(), office);
}

/// He uses a skill, or with an office somebody else of his side.
void Battle::cast(int64_t skill, int64_t office) {
  Unit* const by = office ? official(office) : &own();
  if (!by) return;
  Unit& caster = *by;
  const int64_t now = deviceTime();
  const bool item = isOfCharm(skill);
  int64_t& cools = item ? caster.itemCd : caster.skillCd;
  cools = now + skillRow(skill).num("coldSecond") * kSecond;
  Value body{{"countryId", caster.who["countryId"]}, {"userId", caster.id()}, {"skillId", skill}, {item ? "itemCd" : "skillCd", cools}};
  for (const Row row : tables.requireConfig("config/Data/battle/WarOffSkill"))
    if (row.num("skill") == skill) body.set("officeId", row.num("Id"));
  if (skill == kHearten) {
    Value users = Value::list();
    for (auto& [id, unit] : units_)
      if (unit.side == caster.side) users.push({{"userId", id}, {"armyPercent", unit.army = std::min<int64_t>(100, unit.army + skillRow(skill).num("eff"))}});
    body.set("users", users);
    return tell("InspiredSkillMsg", body);
  }
  if (skill == kCallSouls || skill == kCallSoulsToo) {
    Value users = Value::list();
    for (auto& [id, unit] : units_)
      if (unit.side == caster.side && std::exchange(unit.alive, 0) > now) users.push(id);
    body.set("userIds", users);
    return tell("CallSoulSkillMsg", body);
  }
  if (skill == kHold) {
    Value list = Value::list();
    for (auto& [id, f] : fortresses_)
      if (f.side == caster.side) list.push({{"id", id}, {"hp", f.hp = std::min(f.maxHp, f.hp + f.maxHp * skillRow(skill).num("eff") / 100)}});
    body.set("fList", list);
    return tell("DefenseSkillMsg", body);
  }
  const int64_t until = now + skillRow(skill).num("remainSecond") * kSecond;
  for (auto& [id, unit] : units_) {
    if (item ? &unit != &caster : unit.side != caster.side) continue;
    if (skill == ent::gvgMoveSkillId) unit.skills.erase(ent::gvgQiXiSkillId);  // of these two the later one counts
    if (skill == ent::gvgQiXiSkillId) unit.skills.erase(ent::gvgMoveSkillId);
    unit.skills[skill] = until;
  }
  body.set("moveEffDttm", until);
  tell("WarBuffMsg", body);
}

void Battle::useSkill(int64_t id) {
  Unit& unit = own();
  const bool item = isOfCharm(id);
  if ((item ? unit.itemCd : unit.skillCd) > deviceTime()) throw Refusal("技能冷却中");
  if (item) me_.pay(skillRow(id).num("itemId"), 1);
  cast(id, 0);
}
