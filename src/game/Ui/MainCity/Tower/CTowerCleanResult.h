#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/PVEtower_ALLcleangift_Layer.h"

namespace qel::ui {
/// What a sweep through the tower brought.
class CTowerCleanResult : public Screen<Layer, config::ui::City::PVEtower_ALLcleangift_Layer> {
 public:
  explicit CTowerCleanResult(const Value& rwd);
  void OnBtnClick(Button& sender) override;
  void enter() override;
};
}  // namespace qel::ui
