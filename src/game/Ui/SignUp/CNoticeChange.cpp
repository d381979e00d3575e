/*
 * Sends an edited notice and spreads the text of the answer, first into the side's data and then
 * to the windows that listen for "UpdateNoticeSuccess".
 */
#include "game/Ui/SignUp/CNoticeChange.h"

#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
CNoticeChange::CNoticeChange(int64_t cityId, const std::string& formerNotice, int group) : cityId_(cityId), group_(group) {
  ui.bkgPanel.infobkg.TextField_1->setText(formerNotice);
}

void CNoticeChange::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.cancel_btn == &sender) return remove();
  pay(sender, "UpdateNotice", {{"cityId", cityId_}, {"notice", ui.bkgPanel.infobkg.TextField_1->text()}}, [this](const CSockMessage& reply) {
    const std::string notice = reply.body["notice"].text();
    // Stored before the event, so listeners that read the side find the new text.
    if (auto* side = warSide(cityId_, group_)) side->notice = notice;
    remove();
    eventManager->sendEvent("UpdateNoticeSuccess", Value{{"notice", notice}, {"group", group_}});
  });
}
}  // namespace qel::ui
