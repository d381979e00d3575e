#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/hero_skill_info_Layer_0.h"

namespace qel::ui {
/// Shows a skill that can't be raised, such as that of a book: `args` has its `skillId`.
class CSkillTip : public Screen<PopWndTouchRemove, config::ui::Hero::hero_skill_info_Layer_0> {
 public:
  explicit CSkillTip(const Value& args);
  void OnBtnClick(Button&) override { remove(); }
};
}  // namespace qel::ui
