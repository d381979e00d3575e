/*
 * Shows the player's own place on his side of a war. "ReadyWar" is asked on entering, after a
 * change of troop and when the switches call for it; its answer fills the troop name, the switches
 * and `own_`. `own_` is what the captain's window is opened with.
 */
#include "game/Ui/SignUp/SideAdmin.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Ui/SignUp/CAdminCaptainOperate.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui::sideAdmin {
CAddArmy::CAddArmy(int64_t cityId)
    : cityId_(cityId), switches_(*this, cityId, ui.bkgPanel.countryHelpPanel.CheckBox_1, ui.bkgPanel.unionHelpPanel.CheckBox_1, [this] { getData(); }) {
  listen("UserTransSuccess", [this](const Value& moved) {
    // The event names the new troop, so it shows at once; the request then renews `own_`, which
    // still holds the old one.
    ui.bkgPanel.myPosition.info->setText(troopName(moved["troopType"].num()));
    getData();
  });
}

void CAddArmy::enter() { getData(); }

void CAddArmy::getData() {
  sendProtocol("ReadyWar", {{"cityId", cityId_}}, [this](const CSockMessage& reply) {
    // Emptied first: if the player is no longer in the list, no old row stays behind and the
    // captain's window doesn't open.
    own_ = {};
    for (auto& user : reply.body["users"].items())
      if (user["userId"].num() == KingData->BaseInfoData->userId) own_ = user;
    ui.bkgPanel.myPosition.info->setText(troopName(own_["troopType"].num()));
    // Null for group 0 or an unknown city; the switches then get an empty guild name.
    const auto* led = warSide(cityId_, reply.body["groupId"].num());
    switches_.show(reply.body, led ? led->guildName : "");
  });
}

void CAddArmy::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.cancel_btn == &sender) cancelSignUp(*this, sender, cityId_);
  else if (!own_.isNothing()) add(::make<CAdminCaptainOperate>(cityId_, own_), Level::Window);
}
}  // namespace qel::ui::sideAdmin
