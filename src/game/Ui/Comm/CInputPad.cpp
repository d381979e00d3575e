/*
 * Asks for a line of text in a window over the scene. The callback gets the field and the text, or
 * no text if the player didn't confirm.
 */
#include "game/Ui/Comm/CInputPad.h"

#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
Ref<CInputPad> CInputPad::create(Callback callback, OnInput onInput, const std::string& hint) {
  const auto pad = putOver(make<CInputPad>(std::move(callback), std::move(onInput)));
  if (!hint.empty()) pad->ui.infoPanel.bkg.TextField_1->setHint(hint);
  return pad;
}

CInputPad::CInputPad(Callback callback, OnInput onInput) : callback_(std::move(callback)) {
  auto& field = ui.infoPanel.bkg.TextField_1;
  field->setTextColor({16, 32, 48});
  if (onInput) field->setInputHandler(std::move(onInput));
}

void CInputPad::OnBtnClick(Button& sender) {
  auto& field = *ui.infoPanel.bkg.TextField_1;
  // Called before remove(), while the field still exists. Confirming an empty field gives an empty
  // string, which differs from the nullopt of another button.
  if (callback_) callback_(field, ui.infoPanel.btn_ok == &sender ? std::optional(field.text()) : std::nullopt);
  remove();
}
}  // namespace qel::ui
