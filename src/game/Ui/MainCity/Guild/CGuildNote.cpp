/*
 * Sends the edited text as the new notice and closes the window in the callback given to pay, not
 * at the click.
 */
#include "game/Ui/MainCity/Guild/CGuildNote.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
void CGuildNote::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.cancel_btn == &sender) return remove();
  pay(sender, "ChangeGuildNote", {{"guildNote", ui.bkgPanel.TextField_1->text()}}, [this] {
    CSystemTips::create("修改提示成功");
    remove();
  });
}
}  // namespace qel::ui
