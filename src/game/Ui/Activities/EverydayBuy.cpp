#include "game/Ui/Activities/EverydayBuy.h"

#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Glow.h"

namespace qel::ui {
static const AtStart joined([] {
  auto& tabs = ChallengeActivities::tabs();
  tabs.push_back({11, "每日购买", [] { return runs(Logic->dayBuyStatus, -1); }, {}, page<CEverydayBuyLayer>});
  tabs.push_back({12, "礼包兑换", [] { return Logic->cdkeyStatus == 1; }, {}, page<CPresentExchange>});
});

void CEverydayBuyLayer::enter() {
  sendProtocol("GetDailyBuyEntId", {}, [this](const CSockMessage& reply) {
    if (reply.body.has("entId")) refreshUI(reply.body["entId"].num(), reply.body["buyTag"].truthy());
  });
}

void CEverydayBuyLayer::exit() { Logic->dayBuyStatus = 1; }

void CEverydayBuyLayer::refreshUI(int64_t entId, bool bought) {
  const auto row = Tools->takeConfig("config/Data/goods/dailybuyaward", entId);
  auto things = awardsOf(row.num("dropEntId"));
  things.push_back({row.num("guildItemId"), 1});
  entId_ = entId;
  cash_ = row.num("cash");
  auto& panel = ui.infoPanel;
  panel->setVisible(true);
  showAwards({panel.giftPanel.btn1, panel.giftPanel.btn2, panel.giftPanel.btn3, panel.giftPanel.btn4, panel.giftPanel.btn5}, things, !bought);
  panel.box.info_1->setText("内含" + std::to_string(things.size()) + "种宝物");
  panel.cost.before->setText(std::to_string(cash_ * 2));
  panel.cost.after->setText(std::to_string(cash_));
  panel.got_mark->setVisible(bought);
  panel.buy_btn->setVisible(!bought);
  setButtonGlow(*panel.buy_btn, !bought);
  panel.CD_bkg->setVisible(!bought);
  countDown(*panel.CD_bkg.CD, GameTime().midnight(), [this] { ui.infoPanel.CD_bkg->setVisible(false); });
}

/// Buys the pack that the question was about: that of the next day may cost more.
void CEverydayBuyLayer::OnBtnClick(Button& sender) {
  const auto answered = [this, id = entId_, button = Ref<Button>(&sender)](bool yes) {
    if (yes) pay(*button, "BuyDailyItem", {{"entId", id}}, [this, id] { refreshUI(id, true); });
  };
  CConfirmDialog::create({.text = "是否花费" + std::to_string(cash_) + "元宝购买特惠礼包？", .callback = answered, .parent = this});
}

void CPresentExchange::OnBtnClick(Button& sender) {
  const std::string& code = ui.TextField_1->text();
  if (code.empty()) return void(CSystemTips::create("兑换码不能为空！"));
  pay(sender, "UseCDKey", {{"cdKey", code}},
      [](const CSockMessage& reply) { CSystemTips::create(reply.body.has("result") ? reply.body["result"].text() : "兑换成功！"); });
}
}  // namespace qel::ui
