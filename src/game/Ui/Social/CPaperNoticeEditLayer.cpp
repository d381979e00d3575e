/*
 * Sends the typed title and text to the server if the save button was pressed, and closes on other
 * buttons too, without waiting for the reply.
 */
#include "game/Ui/Social/CPaperNoticeEditLayer.h"

#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
void CPaperNoticeEditLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.save_btn == &sender)
    messageManager->sendProtocol(
        "SendWorldNote", Value{{"title", ui.bkgPanel.titleInputPanel.TextField_1->text()}, {"content", ui.bkgPanel.infoInputPanel.TextField_1->text()}},
        [] { CSystemTips::create("明日公告已发布"); });
  remove();
}
}  // namespace qel::ui
