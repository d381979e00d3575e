/*
 * Shows the first recharge's gift and one of three things below it: the way to recharge, the claim
 * button or the claimed mark. The choice follows firstRecharge and is made again at each
 * BaseInfoUpdate.
 */
#include "game/Ui/Shop/FirstBuy.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/RechargeLayer.h"

namespace qel::ui {
static const AtStart built([] { addScreen("FirstBuy", plain<FirstBuy>); });

FirstBuy::FirstBuy() {
  const auto& gifts = ui.bkgPanel.infoPanel.giftPanel;
  const int64_t pack = dataCenter->takeConfigSysParam("FIRST_RECHARGE_AWARD_ID").num("paraValue");
  showAwards({gifts.btn1, gifts.btn2, gifts.btn3, gifts.btn4, gifts.btn5, gifts.btn6}, awardsOf(pack));
  listen("BaseInfoUpdate", [this] { refreshState(); });
  // The first drawing uses the data already held, without waiting for an update.
  refreshState();
}

void FirstBuy::refreshState() {
  const auto& state = KingData->BaseInfoData->firstRecharge;  // 0 nothing recharged yet, 1 the gift waits, 2 claimed
  const auto& panel = ui.bkgPanel.infoPanel;
  // While the state is not given, this button stays hidden and the claimed mark shows instead.
  panel.charge_btn->setVisible(state.given() && state == 0);
  panel.get_btn->setVisible(state == 1);
  panel.got_mark->setVisible(!state.given() || state == 2);
}

void FirstBuy::OnBtnClick(Button& sender) {
  // The noble screen is added under the name that child() looks for, so a second press does not
  // stack another one.
  const auto& panel = ui.bkgPanel.infoPanel;
  if (ui.bkgPanel.close_btn == &sender) remove();
  else if (panel.charge_btn == &sender) RechargeLayer::openOn(*this);
  else if (panel.get_btn == &sender) pay(sender, "GainFirstRechargeAward", {});
  else if (panel.view_btn == &sender && !child("NobleSysLayer"))
    if (auto noble = makeCityScreen(cityScreen("NobleSysLayer"))) add(noble.take(), 0, "NobleSysLayer");
}
}  // namespace qel::ui
