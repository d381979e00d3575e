#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/bombTips.h"

namespace qel::ui {
/// A question to be answered by one of two buttons: `CConfirmDialog::create({.text = "...", .callback = ..., .parent = this})`.
class CConfirmDialog : public Screen<Layer, config::ui::common::bombTips> {
 public:
  struct Question {
    std::string text;
    std::string icon, cost;                    // a picture and a text for what it costs
    std::function<void(bool yes)> callback;    // called once the dialog is gone; not if its parent goes first
    Node* parent = nullptr;                    // who asks; the question goes with him
    bool hideOk = false, hideCancel = false;
    std::string okName, cancelName;            // captions in place of the layout's
  };
  static Ref<CConfirmDialog> create(const Question& question);
  explicit CConfirmDialog(const Question& question);

  void OnBtnClick(Button& sender) override;
  void popActionCallBack() override;

 private:
  std::function<void(bool)> callback_;
};
}  // namespace qel::ui
