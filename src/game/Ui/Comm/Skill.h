#pragma once
#include "game/Tools/Table.h"
#include "layouts/parts/skill.h"

namespace qel::ui {
/// Shows a hero's skill by its row.
void showSkill(const config::parts::skill& place, Row skill);
}  // namespace qel::ui
