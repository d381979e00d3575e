/*
 * Asks the server for the player's invitations as the window is built, keeps them in `msgs_` and
 * draws a row for each. A refusal is sent to the server first, and its success takes the message
 * out of `msgs_` and redraws the rows. Accepting goes through the common sign-up, closes the
 * window and sends the map to the city.
 */
#include "game/Ui/SignUp/CWarInvite.h"

#include "game/Data/SignUpRules.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
static const AtStart built([] { addScreen("WarInvite", plain<CWarInvite>); });

CWarInvite::CWarInvite() {
  // Until the answer has come it isn't known which of these two applies, so neither shows.
  ui.bkgPanel.ListPanel.none->setVisible(false);
  ui.bkgPanel.refuse_all->setVisible(false);
  sendProtocol("GetWarInvote", {}, [this](const CSockMessage& reply) {
    if (!reply.body.has("msgs")) CSystemTips::create("没有国战邀请");
    msgs_ = reply.body["msgs"].items();
    refreshUI();
  });
}

void CWarInvite::refreshUI() {
  auto& panel = ui.bkgPanel.ListPanel;
  panel.invitedListView->clear();
  panel.none->setVisible(msgs_.empty());
  ui.bkgPanel.refuse_all->setVisible(!msgs_.empty());
  for (auto& message : msgs_) {
    const auto row = panel.invitedListView->append(panel.invitedListViewcell).invited1;
    const auto showSide = [&](auto& side, const char* guild, const char* country) {
      side.union_name->setText(message[guild].text());
      side.country->setPicture(resHelper->getFiefCountryIcon(message[country].num()));
    };
    row.namebkg.name->setText(message["cityName"].text());
    showSide(row.friendPanel, "atkGuildName", "atkCountryId");
    showSide(row.enemyPanel, "defGuildName", "defCountryId");
    // The friend panel holds the attacker and the enemy panel the defender, whichever side is
    // offered; the look of the label alone marks the offered one.
    const auto& offered = message["groupId"].num() == signup::kAttack ? row.friendPanel.side : row.enemyPanel.side;
    offered->setLook("subheading");
    row.btn_Panel.ok->onClick([this, message, button = Ref<Button>(row.btn_Panel.ok)] { accept(*button, message); });
    row.btn_Panel.refuse->onClick([this, id = message["id"], button = Ref<Button>(row.btn_Panel.refuse)] {
      pay(*button, "DelInvote", {{"id", id}}, [this, id] {
        CSystemTips::create("已忽略");
        // Found by its id and not by its place in the list, which may have changed while the
        // request was under way.
        std::erase_if(msgs_, [&](auto& message) { return message["id"] == id; });
        refreshUI();
      });
    });
  }
}

void CWarInvite::accept(Button& button, const Value& invitation) {
  sendSignUp(*this, button, {{"cityId", invitation["cityId"]}, {"group", invitation["groupId"]}}, [this](int64_t cityId) {
    CSystemTips::create("已接受邀请");
    remove();
    eventManager->sendEvent("MoveToCity", cityId);
  });
}

void CWarInvite::OnBtnClick(Button& sender) {
  // The empty body names no id, and on success the whole list goes.
  pay(sender, "DelInvote", {}, [this] {
    msgs_.clear();
    refreshUI();
  });
}
}  // namespace qel::ui
