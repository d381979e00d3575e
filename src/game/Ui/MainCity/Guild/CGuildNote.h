/*
 * A small window that opens with the current notice already in its text field, so the player edits
 * it instead of starting from nothing.
 */
#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_Captain_instructionChange_Layer.h"

namespace qel::ui {
/// Changes the guild's notice.
class CGuildNote : public Screen<PopWnd, config::ui::Guild::Union_Captain_instructionChange_Layer> {
 public:
  explicit CGuildNote(const std::string& note) { ui.bkgPanel.TextField_1->setText(note); }
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
