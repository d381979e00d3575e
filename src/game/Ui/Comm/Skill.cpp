/*
 * Fills the skill panel from one table row.
 */
#include "game/Ui/Comm/Skill.h"

#include "game/Tools/ResHelper.h"

namespace qel::ui {
void showSkill(const config::parts::skill& place, Row skill) {
  constexpr const char* kKinds[] = {"暂无", "伤害型", "辅助型", "全能型"};
  // Kinds outside 1 to 3 fall back to entry 0, which keeps the array index in range.
  const auto kind = skill.num("skilltype2");
  place.iconbkg.icon->setKeepSize(true);
  place.iconbkg.icon->setPicture(resHelper->getSkillIconById(skill.num("entId")));
  place.name->setText(skill.text("skillName"));
  place.kindbkg.kind->setText(kKinds[kind >= 1 && kind <= 3 ? kind : 0]);
  // A period of 3 appends "，每3回合施放" to the target; 0 appends nothing.
  const auto period = skill.num("roundPeriod");
  place.target->setText(skill.text("targetdescribe") + (period ? "，每" + std::to_string(period) + "回合施放" : ""));
  place.desc->setText(skill.text("skillDesc"));
}
}  // namespace qel::ui
