#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/gvgCombatFortressUplevel.h"

namespace qel::ui {
/// Raises a building of a war city; only one of them at a time.
class CFortressUplevel : public Screen<PopWnd, config::ui::gvgCombat::gvgCombatFortressUplevel> {
 public:
  CFortressUplevel(int64_t cityId, int64_t buildId);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  bool isBuilding() const;
  const int64_t cityId_, buildId_;
};
}  // namespace qel::ui
