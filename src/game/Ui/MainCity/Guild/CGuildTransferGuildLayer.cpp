/*
 * Lists the guild's members and hands the leadership to the one picked. The constructor sets up
 * the paged list and opens it at once; add builds a row for each entry, and its button leads to
 * transfer. That asks for confirmation, then sends the request, and only its callback fetches the
 * guild's data again and closes the window.
 */
#include "game/Ui/MainCity/Guild/CGuildTransferGuildLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/GuildRecords.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
CGuildTransferGuildLayer::CGuildTransferGuildLayer()
    : members_(*this, ui.bkgPanel.membersListView,
               {.request = "GetGuildMember", .add = [this](size_t at, const Value& entry) { add(at, entry); }, .rows = "guildMemberList", .key = "userId"}) {
  members_.open();
}

void CGuildTransferGuildLayer::add(size_t at, const Value& entry) {
  constexpr int kLeader = 1;
  const data::GuildUserInfo member(entry);
  const auto row = ui.bkgPanel.membersListView->insert(at, ui.bkgPanel.membersListViewcell);
  // The leader can't be his own successor. His row is hidden, not skipped, so his entry still has
  // a row.
  row->setVisible(member.guildPost != kLeader);
  ui.bkgPanel.none_tip->setVisible(ui.bkgPanel.membersListView->looksEmpty());
  row.number->setText(dataCenter->takeGuildGroupName(member.groupId));
  row.name->setText(member.userName);
  row.job->setText(dataCenter->takeGuildRoleConfig(member.guildPost).text("name"));
  row.power->setText(std::to_string(member.powerNum));
  row.demire_btn->onClick([this, button = row.demire_btn, id = int64_t(member.userId)] { transfer(*button, id); });
}

void CGuildTransferGuildLayer::transfer(Button& button, int64_t userId) {
  const std::string time = timeLeft::hoursMinutes(dataCenter->takeConfigSysParam("GUILD_LEAD_TRANS_TIME").real("paraValue"));
  CConfirmDialog::create(
      {.text = "禅让会长需要" + time + ",在此期间内公会活动将受到一定影响,是否确认?", .callback = [this, button = Ref<Button>(&button), userId](bool yes) {
    // The row may have gone while the question was open, so the button is tested before it is
    // used.
    if (yes && button)
      pay(*button, "ChangeLeader", {{"targetUserId", userId}}, [this] {
        sendProtocol("GetMyGuildData");
        sendProtocol("GetGuildSetting");
        remove();
      });
  }, .parent = this});
}
}  // namespace qel::ui
