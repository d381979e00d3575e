/*
 * Puts the question with three answers that comes before a search, and hands the choice to its
 * callback after closing itself.
 */
#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/GodEquip/godEquip_update_tishi_Layer.h"

namespace qel::ui {
/// Asks whether a search keeps the challengers who weren't fought yet.
class CSearchConfirmDialog : public Screen<Layer, config::ui::GodEquip::godEquip_update_tishi_Layer> {
 public:
  enum Choice { Keep = 1, RenewAll, Cancel };
  explicit CSearchConfirmDialog(std::function<void(Choice)> callback) : callback_(std::move(callback)) {}
  void OnBtnClick(Button& sender) override {
    // Copied first, because remove() may destroy this window and callback_ with it.
    const auto callback = callback_;
    // A button other than these two counts as Cancel.
    const Choice choice = ui.bkgPanel.keep_btn == &sender ? Keep : ui.bkgPanel.update_all_btn == &sender ? RenewAll : Cancel;
    remove();
    callback(choice);
  }

 private:
  std::function<void(Choice)> callback_;
};
}  // namespace qel::ui
