/*
 * Fills a card with one guild's values when it is built and keeps only the guild's id, which a
 * button press sends as an application to join.
 */
#include "game/Ui/Social/guildInfo.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
guildInfo::guildInfo(const Value& guild) : guildId_(guild["guildId"]) {
  auto& card = ui.bkgPanel;
  card.namePanel.comm_name->setText(guild["guildName"].text());
  card.namePanel.comm_lv->setText("等级" + std::to_string(guild["guildLv"].num()) + "级");
  card.namePanel.comm_country->setPicture(resHelper->getCountryIconById(guild["countryId"].num()));
  card.comm_info_Panel.leader_name->setText(guild["leaderName"].text());
  card.comm_info_Panel.comm_num2->setText(std::to_string(guild["curNum"].num()) + "/" + std::to_string(guild["maxNum"].num()));
  card.comm_info_Panel.faith_info->setText(guild["introduction"].text());
  card.flagPanel.pic->setPicture(resHelper->getGuildFlagByType(guild["flagTypeId"].num()));
  card.flagPanel.flag_name->setText(guild["flag"].text());
}

void guildInfo::OnBtnClick(Button& sender) {
  // The sender isn't compared with a button of the card, so each press that arrives here applies.
  // Result 1 means the application waits, 2 that it was accepted at once; other results show no
  // toast.
  pay(sender, "ApplyJoinGuild", Value{{"guildId", guildId_}}, [](const CSockMessage& reply) {
    const int64_t result = reply.body["result"].num();
    if (result == 1) CSystemTips::create("等待审核中！");
    if (result == 2) CSystemTips::create("已批准您的入会申请！");
  });
}
}  // namespace qel::ui
