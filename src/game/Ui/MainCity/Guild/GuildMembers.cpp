/*
 * Keeps the list of members up to date while the guild's screen is open. open empties it and loads
 * it page by page, with add building each row. Two messages then alter single rows without a
 * reload: an operation from a player's card goes to changed, and the reply to a dismissal goes to
 * left. Both find the row by userId, and a member whose page hasn't been loaded has none, so
 * nothing is done for him.
 */
#include "game/Ui/MainCity/Guild/GuildMembers.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/GuildRecords.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
constexpr int kLeader = 1, kVice = 2, kOfficer = 6;

GuildMembers::GuildMembers(CGuildInfoLayer& guild, const Panel& ui)
    : guild_(guild), ui(ui),
      pages_(guild, ui.membersListView, {.request = "GetGuildMember", .add = [this](size_t at, const Value& entry) {
                                           add(at, entry);
                                         }, .rows = "guildMemberList", .key = "userId", .body = [](int page) {
                                           return Value{{"kickOut", true}, {"pageNo", page}, {"pageSize", PagedList::kPageSize}};
                                         }}) {
  guild.listen("UserPanelOperation", [this](const Value& done) { changed(done); });
  guild.registerCmd("KickGuildMemberRes", [this](const CSockMessage& reply) {
    for (auto& userId : reply.body["targetUserId"].items()) left(userId);
  });
}

void GuildMembers::open() {
  pages_.clear();
  pages_.open();
}

void GuildMembers::add(size_t at, const Value& entry) {
  const data::GuildUserInfo member(entry);
  const auto row = ui.membersListView->insert(at, ui.membersListViewcell);
  row.name->setText(member.userName);
  // Post 1 gets the red tag, 2 and 6 share the plain one, and any other, such as 3, looks like an
  // ordinary member.
  row.jobbkg->setLook(member.guildPost == kLeader ? "tag:red" : member.guildPost == kVice || member.guildPost == kOfficer ? "tag" : "tag:member");
  row.jobbkg.job->setText(dataCenter->takeGuildRoleConfig(member.guildPost).text("name"));
  row.number->setText(dataCenter->takeGuildGroupName(member.groupId));
  row.tower->setText(std::to_string(member.towerLv));
  // A mineId of 0 means no mine, so either the tip or the button is shown, never both.
  row.goldPanel.tip->setVisible(!member.mineId);
  row.goldPanel.ing_btn->setVisible(member.mineId != 0);
  row.goldPanel.ing_btn->onClick([mine = member.mineId, userId = member.userId] {
    Logic->enterGoldWar({{"goldMineId", mine.value()}, {"userId", userId.value()}});
  });
  row->onClick([this, entry] { openCard(entry); });
}

void GuildMembers::openCard(const Value& member) {
  if (const auto card = CUserPanel::asyncCreateByUserId(member["userId"], member)) endWith(guild_, *card);
}

void GuildMembers::changed(const Value& done) {
  // Only these two operations touch something the row shows; for others field stays null and the
  // message is ignored.
  const char* field = done["operation"].text() == "SetPost" ? "guildPost" : done["operation"].text() == "SetGroup" ? "groupId" : nullptr;
  const auto row = pages_.rowOf("userId", done["userId"]);
  if (!field || !row) return;
  // Works on the whole entry and replaces one field, so the rest is kept: SetPost with data 6
  // changes guildPost to 6 and nothing else.
  Value member = pages_.entryOf(*row);
  member.set(field, done["data"]);
  pages_.change(*row, member);
}

void GuildMembers::left(const Value& userId) {
  if (const auto row = pages_.rowOf("userId", userId)) pages_.remove(*row);
}
}  // namespace qel::ui
