#pragma once
#include "game/Data/CHeroInfo.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/hero_skill_info_Layer.h"

namespace qel::ui {
/// A hero's own skill beside its next level, which costs jade.
class CSkillUp : public Screen<PopWndTouchRemove, config::ui::Hero::hero_skill_info_Layer> {
 public:
  explicit CSkillUp(const data::CHeroInfo& hero);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  void showSources();

  const int64_t heroId_, levelCap_, level_;
  const Row skill_;
  const bool canGrow_;  // further stars would raise the cap
  int64_t jade_ = 0, cost_ = 0;
};
}  // namespace qel::ui
