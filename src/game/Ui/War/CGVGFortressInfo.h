#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/fortressInfo.h"

namespace qel::ui {
class CGVGFortress;

/// All about a fortress in one window: who stands there, the fights, the food.
class CGVGFortressInfo : public Screen<PopWnd, config::ui::gvgCombat::fortressInfo> {
 public:
  void show(const CGVGFortress& fortress);
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
