#pragma once
#include "game/Ui/Comm/SideWindows.h"
#include "layouts/layers/GemInfo.h"

namespace qel::ui {
/// A gem or a badge that a hero wears, and a preview of what feeding it would bring.
class CGemInfo : public Screen<SideWindow, config::layers::GemInfo> {
 public:
  bool DoData() override;
  /// Shows what that much experience would add; 0 for nothing.
  void refreshAdding(int64_t addExp);
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
