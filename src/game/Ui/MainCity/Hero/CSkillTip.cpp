/*
 * Registers the "SkillTip" screen, which looks up a skill's config by the `skillId` it is given
 * and draws it.
 */
#include "game/Ui/MainCity/Hero/CSkillTip.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Skill.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("SkillTip", plain<CSkillTip>); });

CSkillTip::CSkillTip(const Value& args) { showSkill(ui.bkgPanel.skill, Tools->takeConfig("config/Data/hero/HeroSkill", args["skillId"])); }
}  // namespace qel::ui
