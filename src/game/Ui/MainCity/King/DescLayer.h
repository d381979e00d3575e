#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/KingInfo_slogan_input.h"

namespace qel::ui {
/// The king's words, which others see on his card.
class DescLayer : public Screen<PopWndTouchRemove, config::layers::KingInfo_slogan_input> {
 public:
  DescLayer();
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
