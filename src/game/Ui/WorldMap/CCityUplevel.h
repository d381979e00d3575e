#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/gvgCombatCityUplevel.h"

namespace qel::ui {
/// Raises a war city by a level, once it is developed far enough.
class CCityUplevel : public Screen<PopWnd, config::ui::gvgCombat::gvgCombatCityUplevel> {
 public:
  explicit CCityUplevel(int64_t cityId);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  const int64_t cityId_;
};
}  // namespace qel::ui
