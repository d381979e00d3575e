/*
 * Asks the player a question with up to two buttons and passes on the answer as a bool. The
 * constructor fills the layout from the Question and lets the panel pop up; a click closes the
 * dialog and then calls back. Code that knows only hooks::ask reaches the same dialog through a
 * function set at start.
 */
#include "game/Ui/Comm/CConfirmDialog.h"

#include "game/Logic/Hooks.h"
#include "game/Ui/Guide.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
static const AtStart joined([] {
  hooks::ask = [](const std::string& text, const std::function<void(bool)>& answered, bool onlyYes) {
    return CConfirmDialog::create({.text = text, .callback = answered, .hideCancel = onlyYes});
  };
});

Ref<CConfirmDialog> CConfirmDialog::create(const Question& question) { return putOver(question.parent, make<CConfirmDialog>(question), Level::Question); }

CConfirmDialog::CConfirmDialog(const Question& question) : callback_(question.callback) {
  auto& panel = ui.bkgPanel;
  panel.tipsinfo->setText(question.text);
  panel.costPanel->setVisible(!question.icon.empty() || !question.cost.empty());
  // Stays hidden when the picture can't be set, so that a missing icon leaves just the cost text.
  panel.costPanel.icon->setVisible(!question.icon.empty() && panel.costPanel.icon->setPicture(question.icon));
  panel.costPanel.num->setText(question.cost);
  panel.YESbtn->setVisible(!question.hideOk);  // a button that stands alone is centred by its row
  panel.NObtn->setVisible(!question.hideCancel);
  if (!question.okName.empty()) panel.YESbtn.title->setText(question.okName);
  if (!question.cancelName.empty()) panel.NObtn.title->setText(question.cancelName);

  panel->setScale(0);
  panel->run(act::sequence({act::scaleTo(0.2f, 1.2f), act::scaleTo(0.05f, 1), act::call([this] { popActionCallBack(); })}));
}

void CConfirmDialog::OnBtnClick(Button& sender) {
  const bool yes = ui.bkgPanel.YESbtn == &sender;
  // Moved into a local because remove() may end the dialog's life; from then on no member is
  // touched. The callback can therefore open another dialog.
  const auto callback = std::exchange(callback_, nullptr);
  remove();
  if (callback) callback(yes);
}

void CConfirmDialog::popActionCallBack() { guide::done(); }
}  // namespace qel::ui
