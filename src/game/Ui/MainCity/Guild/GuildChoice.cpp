/*
 * Shows a list of guilds beside the details of the chosen one, and sends the player's answer to
 * it. Rows come either from the list's own request, through open, or from a result handed to show;
 * both start with clear and end up in add. selectGuild_ and guildId_ hold the choice that the
 * buttons act on. After a reply, become alters or removes the row concerned, or the screen turns
 * to the guild itself.
 */
#include "game/Ui/MainCity/Guild/GuildChoice.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"

namespace qel::ui {
namespace {
// The type in a guild's entry, which decides what the info panel offers: 0 the note that the
// player has applied, 1 the buttons to accept or refuse, 2 the button to apply.
enum Relation { Applied = 0, Invited = 1, MayApply = 2 };
std::string members(const data::GuildApplyInfo& guild) { return std::to_string(guild.memberNum) + "/" + std::to_string(guild.maxNum); }
}  // namespace

GuildChoice::GuildChoice(AskForGuildLayer& screen, const config::parts::guildChoice& ui, const std::string& request, const std::string& rows, bool paged)
    : screen_(screen), ui(ui),
      pages_(screen, ui.listPanel.union_ListView,
             {.request = request, .add = [this](size_t at, const Value& entry) {
                add(at, entry);
              }, .rows = rows, .key = "guildId", .body = paged ? std::function<Value(int)>() : [](int) {
                // An unpaged request has the same empty body whatever the page.
                return Value::table();
              }, .onReply = [this, paged, rows](const Value& reply) {
                // Set with each reply, because show may have switched it off for a list that is
                // paged.
                pages_.more = paged;
                this->ui.listPanel.none_tip->setVisible(pages_.count() + reply[rows].size() == 0);
              }}) {
  ui.infoPanel.btnPanel.apply->onClick([this] { apply(); });
  ui.infoPanel.btnPanel.OK->onClick([this] { agree(); });
  ui.infoPanel.btnPanel.refuse->onClick([this] { refuse(); });
  clear();
}

void GuildChoice::open() {
  clear();
  pages_.open();
}

void GuildChoice::clear() {
  pages_.clear();
  selectGuild_ = nullptr;
  ui.infoPanel->setVisible(false);
  ui.listPanel.none_tip->setVisible(false);
}

void GuildChoice::show(const Value& guilds) {
  clear();
  // These guilds are the whole result, so the list must not go on with pages of its own request.
  pages_.more = false;
  for (auto& guild : guilds.items()) pages_.insert(pages_.count(), guild);
  refreshTip();
}

void GuildChoice::refreshTip() { ui.listPanel.none_tip->setVisible(pages_.count() == 0); }

void GuildChoice::add(size_t at, const Value& entry) {
  const data::GuildApplyInfo guild(entry);
  const auto row = ui.listPanel.union_ListView->insert(at, ui.listPanel.union_ListViewcell);
  row.titlebkgPanel.name->setText(guild.guildName);
  row.titlebkgPanel.lv->setText("等级:" + std::to_string(guild.guildLv));
  row.union_name->setText("会长:" + guild.leaderName.text());
  row.count->setText("人数:" + members(guild));
  row.autoPanel->setVisible(guild.permit->isOpen != 0);
  row.autoPanel.PVEtower->setText(std::to_string(guild.permit->towerLv));
  row.autoPanel.kinglv->setText(std::to_string(guild.permit->userLv));
  // The entry is looked up at the click, not captured, because become may have changed its type
  // since the row was made.
  row->onClick([this, row = Ref<Button>(row)] { select(row, pages_.entryOf(*row)); });
  // With nothing chosen yet, the first row added becomes the choice, which also brings up the info
  // panel that clear has hidden.
  if (!selectGuild_) select(row, entry);
}

void GuildChoice::select(const Ref<Button>& row, const Value& entry) {
  if (selectGuild_) selectGuild_->setHighlighted(false);
  selectGuild_ = row;
  if (row) row->setHighlighted(true);
  showGuildView(entry);
}

void GuildChoice::showGuildView(const Value& entry) {
  auto& info = ui.infoPanel;
  const data::GuildApplyInfo guild(entry);
  guildId_ = guild.guildId;
  // An empty entry yields id 0 and so hides the panel; become relies on this when the last guild
  // has gone.
  info->setVisible(guildId_ != 0);
  info.titlebkgPanel.name->setText(guild.guildName);
  info.titlebkgPanel.lv->setText(std::to_string(guild.guildLv) + "级");
  info.union_flag.pic->setPicture(resHelper->getGuildFlagByType(guild.flagTypeId));
  info.union_flag.flag_name->setText(guild.guildFlag);
  info.union_name->setText(guild.leaderName);
  info.count->setText("公会人数:" + members(guild));
  info.instruction->setText(guild.guildIntroduction);
  info.btnPanel.apply->setVisible(guild.type == MayApply);
  info.btnPanel.applied_tip->setVisible(guild.type == Applied);
  info.btnPanel.OK->setVisible(guild.type == Invited);
  info.btnPanel.refuse->setVisible(guild.type == Invited);
}

void GuildChoice::become(int64_t guildId, std::optional<int> type) {
  auto& list = *ui.listPanel.union_ListView;
  const auto row = pages_.rowOf("guildId", guildId);
  // The list may have been filled anew before the reply came, and then there is nothing to update.
  if (!row) return;
  if (type) {
    Value entry = pages_.entryOf(*row);
    entry.set("type", *type);
    return pages_.change(*row, entry);
  }
  // Has to be read before the row is removed, as it decides which row is chosen next.
  const size_t place = size_t(list.indexOf(*row));
  pages_.remove(*row);
  refreshTip();
  if (selectGuild_) return;  // it was another one
  // Picks the row that moved up into the gap, or the new last one. Of three rows, removing place 1
  // leaves two: min(2, 2) - 1 = 1. Removing place 2 gives min(3, 2) - 1 = 1 as well. With no rows
  // left the subtraction wraps round, but the count is tested before next is used.
  const size_t next = std::min(place + 1, pages_.count()) - 1;
  return pages_.count() ? select(list.row(next).as<Button>(), pages_.entry(next)) : showGuildView({});
}

void GuildChoice::apply() {
  // The id is captured at the click, since the player may choose another guild before the reply.
  // Result 1 leaves the row in place as applied for, and 2 means he is in already; other results
  // change nothing here.
  screen_.pay(*ui.infoPanel.btnPanel.apply, "ApplyJoinGuild", {{"guildId", guildId_}}, [this, id = guildId_](const CSockMessage& reply) {
    if (reply.body["result"].num() == 1) become(id, Applied);
    if (reply.body["result"].num() == 2) screen_.turnToGuildLayer();
  });
}

void GuildChoice::agree() {
  auto& buttons = ui.infoPanel.btnPanel;
  screen_.pay({buttons.OK, buttons.refuse}, "AgreeGuildInvite", {{"guildId", guildId_}}, [this] { screen_.turnToGuildLayer(); });
}

void GuildChoice::refuse() {
  auto& buttons = ui.infoPanel.btnPanel;
  screen_.pay({buttons.OK, buttons.refuse}, "RefuseGuildInvite", {{"guildId", guildId_}}, [this, id = guildId_] { become(id, {}); });
}
}  // namespace qel::ui
