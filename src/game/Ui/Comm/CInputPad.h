#pragma once
#include <optional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/input_keyboard.h"

namespace qel::ui {
/// Asks for a line of text.
class CInputPad : public Screen<PopWndTouchRemove, config::ui::common::input_keyboard> {
 public:
  /// Gets the text on OK, also an empty one, and none on Cancel. A touch on the mask calls nothing.
  using Callback = std::function<void(Input& field, const std::optional<std::string>& text)>;
  using OnInput = std::function<void(InputEvent)>;
  /// Shows it on the running scene; `onInput` hears what happens to the field, `hint` says in it what is asked for.
  static Ref<CInputPad> create(Callback callback, OnInput onInput = {}, const std::string& hint = "");
  CInputPad(Callback callback, OnInput onInput);
  void OnBtnClick(Button& sender) override;

 private:
  Callback callback_;
};
}  // namespace qel::ui
