#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/PVEtower_end_Layer.h"

namespace qel::ui {
class CTowerChallengeLayer;

/// Every floor has been won: end the climb or stay.
class CTowerEndWnd : public Screen<PopWndTouchRemove, config::ui::City::PVEtower_end_Layer> {
 public:
  explicit CTowerEndWnd(CTowerChallengeLayer& inside) : inside_(&inside) {}
  void OnBtnClick(Button& sender) override;

 private:
  Ref<CTowerChallengeLayer> inside_;
};
}  // namespace qel::ui
