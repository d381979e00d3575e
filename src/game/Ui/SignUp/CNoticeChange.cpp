#include "game/Ui/SignUp/CNoticeChange.h"

#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"

namespace qel::ui {
CNoticeChange::CNoticeChange(int64_t cityId, const std::string& formerNotice, int group) : cityId_(cityId), group_(group) {
  ui.bkgPanel.infobkg.TextField_1->setText(formerNotice);
}

void CNoticeChange::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.cancel_btn == &sender) return remove();
  pay(sender, "UpdateNotice", {{"cityId", cityId_}, {"notice", ui.bkgPanel.infobkg.TextField_1->text()}}, [this](const CSockMessage& reply) {
    const std::string notice = reply.body["notice"].text();
    if (const auto city = WorldMapData->citys.get(cityId_)) (group_ == signup::kAttack ? city->userApply->atk : city->userApply->def)->notice = notice;
    remove();
    eventManager->sendEvent("UpdateNoticeSuccess", Value{{"notice", notice}, {"group", group_}});
  });
}
}  // namespace qel::ui
