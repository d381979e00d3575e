#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/systemTips.h"

namespace qel::ui {
/// The toast: a short text in the middle of the screen. The newest one always wins.
class CSystemTips : public Screen<Layer, config::ui::common::systemTips> {
 public:
  /// Shows it on the parent, or on the running scene.
  static Ref<CSystemTips> create(const std::string& text, Node* parent = nullptr);
  CSystemTips(const std::string& text, bool replaces);
  /// The toast on screen, or nothing.
  static const Ref<CSystemTips>& inst() { return inst_; }
  const std::string& text() const { return ui.bkgPanel.tipsInfo->text(); }

 private:
  static inline Ref<CSystemTips> inst_;
};
}  // namespace qel::ui
