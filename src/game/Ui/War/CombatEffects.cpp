/*
 * Turns rows of the hero tables into descriptions of what to show for a blow, a skill or a lasting
 * result. What the tables don't say is kept here in code: skills that show on the ground, skills
 * that answer a death, and effects that wait, found by name or by id.
 */
#include "game/Ui/War/CombatEffects.h"

#include <algorithm>

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel {
namespace {
constexpr double kBreachDelay = 25;  // "破甲" waits for the blow that brings it
constexpr MapSkill kMapSkills[] = {
    {"火烧连营", true, MapSkill::AmongEnemies, 25},
    {"横扫千军", false, MapSkill::AtFirstTarget, 0},
    {"整军待发", false, MapSkill::AmongFriends, 0},
};

/// "0.5,0.5" as a place; nothing for 0. Panels keep room below the feet, of which the tables know nothing.
std::optional<Vec2> ratioOf(const std::string& text) {
  // Fewer than two parts give nothing. "0.5,0.5" becomes {0.5, 0.7}, the 0.2 being the room below
  // the feet.
  const auto parts = TextTools::split(text, ",");
  if (parts.size() < 2) return {};
  return Vec2{std::strtof(parts[0].c_str(), nullptr), std::strtof(parts[1].c_str(), nullptr) + 0.2f};
}

Row skillRow(int64_t skillId) { return Tools->takeConfig("config/Data/hero/HeroSkill", skillId); }
std::string fileOf(const Row& row) { return row["skeletonFile"].truthy() ? "effect_plist/" + row.text("skeletonFile") + ".json" : ""; }
}  // namespace

// 210007 in the healing entry is also one of the ids isHeldBack knows; the two have to agree.
const DeathSkill kDeathSkills[2] = {
    {"武神英魂", 101401, 101301, 15, false},
    {"浴血", 0, 210007, 5, true},
};

EffectNodeInfo attackEffect(int64_t heroId) {
  const auto effect = resHelper->getAttackEffectInfo(heroId);
  const auto place = ratioOf(effect.posStr);
  // The table has one place for a blow, so it serves for the one who acts and the one who is hit
  // alike.
  return {.file = effect.jsonFile, .posRatioAtk = place, .posRatioDef = place, .coordinate = 1};
}

EffectNodeInfo skillEffect(int64_t skillId) {
  const Row row = skillRow(skillId);
  return {.file = fileOf(row),
          .posRatioAtk = ratioOf(row.text("posRatioAttack")),
          .posRatioDef = ratioOf(row.text("posRatioDefence")),
          .coordinate = row.num("coordinate")};
}

EffectNodeInfo resultEffect(int64_t effId) {
  const Row row = Tools->takeConfig("config/Data/hero/HeroSkillEffect", effId);
  const auto place = ratioOf(row.text("posRatio"));
  // An effect ends at once only if its row has `justOnce` 1 and a figure; with `justOnce` 1 and no
  // figure it still counts as lasting.
  return {.file = fileOf(row),
          .posRatioAtk = place,
          .posRatioDef = place,
          .result = row,
          .lasts = row.num("justOnce") != 1 || !row["skeletonFile"].truthy(),
          .delay = effId == 210012 || effId == 220012 ? kBreachDelay : 0};
}

const MapSkill* mapSkill(int64_t skillId) {
  // Compares names, not ids, so skills of different ids that share a name find the same entry. The
  // names in kMapSkills must match the table's exactly; any other skill gives nullptr.
  const auto& name = skillRow(skillId).text("skillName");
  const auto found = std::find_if(std::begin(kMapSkills), std::end(kMapSkills), [&](auto& skill) { return name == skill.name; });
  return found == std::end(kMapSkills) ? nullptr : found;
}

bool isHeldBack(int64_t effId) { return effId == 210007 || effId == 220007; }
}  // namespace qel
