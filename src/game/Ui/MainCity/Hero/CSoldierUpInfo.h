#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/Hero_soldierUP_info_Layer.h"

namespace qel::ui {
/// Raises a hero's army to its next level.
class CSoldierUpInfo : public Screen<PopWnd, config::ui::Hero::Hero_soldierUP_info_Layer> {
 public:
  CSoldierUpInfo(int64_t heroId, int step);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  const int64_t heroId_;
  const int step_;
  int64_t next_ = 0;
};
}  // namespace qel::ui
