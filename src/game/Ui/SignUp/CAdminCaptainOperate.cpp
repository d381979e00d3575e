/*
 * Offers the two troops a member isn't in, and a button to send him away. Both requests pass
 * through pay() with all three buttons, and only once the server has agreed does the window close,
 * send its event and show a tip. `userInfo_` stays as it was at opening, so it still names the old
 * troop.
 */
#include "game/Ui/SignUp/CAdminCaptainOperate.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
CAdminCaptainOperate::CAdminCaptainOperate(int64_t cityId, const Value& userInfo) : cityId_(cityId), userInfo_(userInfo) {
  auto& panel = ui.bkgPanel;
  // For a member of troop 2 this leaves {1, 3}, in the order of the two team buttons.
  for (const int type : {1, 2, 3})
    if (userInfo_["troopType"].num() != type) showTroopTypes_.push_back(type);
  panel.title.name->setText(userInfo_["userName"].text());
  panel.team1_btn.team_name->setText(troopName(showTroopTypes_[0]));
  panel.team2_btn.team_name->setText(troopName(showTroopTypes_[1]));
  // Nobody can send himself away here; he can only change troops.
  panel.GoAway_btn->setVisible(!isHimself());
}

bool CAdminCaptainOperate::isHimself() const { return userInfo_["userId"].num() == KingData->BaseInfoData->userId; }
std::vector<Ref<Button>> CAdminCaptainOperate::buttons() const { return {ui.bkgPanel.team1_btn, ui.bkgPanel.team2_btn, ui.bkgPanel.GoAway_btn}; }

void CAdminCaptainOperate::OnBtnClick(Button& sender) {
  // Whatever isn't GoAway_btn or team1_btn counts as the second team's button.
  if (ui.bkgPanel.GoAway_btn == &sender) UserKick();
  else UserTrans(showTroopTypes_[ui.bkgPanel.team1_btn == &sender ? 0 : 1]);
}

void CAdminCaptainOperate::UserTrans(int troopType) {
  pay(buttons(), "UserTrans", {{"cityId", cityId_}, {"userId", userInfo_["userId"]}, {"troopType", troopType}}, [this, troopType] {
    remove();
    eventManager->sendEvent(
        "UserTransSuccess",
        Value{{"userId", userInfo_["userId"]}, {"troopType", troopType}, {"fromTroopType", userInfo_["troopType"]}, {"userInfo", userInfo_}});
    CSystemTips::create((isHimself() ? "已转往" : "已将" + userInfo_["userName"].text() + "转往") + troopName(troopType));
  });
}

void CAdminCaptainOperate::UserKick() {
  pay(buttons(), "UserKick", {{"cityId", cityId_}, {"userId", userInfo_["userId"]}}, [this] {
    remove();
    eventManager->sendEvent("UserKickSuccess");
    CSystemTips::create(fill("您已将%s踢出战场", {userInfo_["userName"].text()}));
  });
}
}  // namespace qel::ui
