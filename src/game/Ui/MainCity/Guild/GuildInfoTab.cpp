/*
 * Shows the guild's figures, the player's own standing and the notice, with the member list as a
 * second page. Data comes in by messages: requests for GetMyGuildData are sent from many places,
 * and the one handler for its reply calls refresh, which redraws from guild_.myGuild(). Buttons
 * open further windows or send requests, and what they change comes back the same way. The notice,
 * the chat groups and the red point also have handlers of their own.
 */
#include "game/Ui/MainCity/Guild/GuildInfoTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CShowQQGroup.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"
#include "game/Ui/MainCity/Guild/CGuildNote.h"
#include "game/Ui/MainCity/Guild/CGuildTally.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr char kApplied[] = "NewGuildApply";
constexpr int kAllRights = 8191;
}  // namespace

GuildInfoTab::GuildInfoTab(CGuildInfoLayer& guild, const Panel& ui) : GuildTab(guild), ui(ui), members_(guild, ui.memberPanel) {
  auto& panel = ui.infoPanel;
  for (auto& [caption, title] :
       {std::pair(panel.unionPanel.member.title, "成员"),
        {panel.unionPanel.huFu.title, "虎符"},
        {panel.unionPanel.construction.title, "建设度"},
        {panel.unionPanel.honour.title, "银币"}})
    caption->setText(title);
  // refresh reads guild_.myGuild() and not the reply, so that has to hold the new data by the time
  // this runs.
  guild.registerCmd("GetMyGuildDataRes", [this] { refresh(); });
  // These replies can make the figures on show out of date, such as the number of members, so the
  // whole record is fetched again.
  for (const char* change : {"PermitUserApplyRes", "PermitUserApplyAllRes", "ChangeGuildAutoPermitRes", "KickGuildMemberRes"})
    guild.registerCmd(change, [&guild] { guild.sendProtocol("GetMyGuildData"); });
  guild.registerCmd("ChangeGuildNoteRes", [this, &guild](const CSockMessage& reply) {
    const Value& tips = reply.body["onlineTips"];
    // A reply that carries the notice is shown directly, which saves a request; otherwise the
    // guild's data is fetched.
    tips.has("guildTips") ? refreshNotice(tips) : void(guild.sendProtocol("GetMyGuildData"));
  });
  // Replaces only the guild's own group; the game's group and its link stay as the first reply
  // gave them.
  guild.registerCmd("ChangeGuildQQGroupRes", [this](const CSockMessage& reply) { qqGroupInfo_.set("guildGroup", reply.body["guildGroup"]); });
  guild.listen("NotifyEventMessage", [this] { refreshRedPoint(); });
  // Hidden until the groups have arrived, because showGroups reads them from qqGroupInfo_, which
  // is empty before that.
  panel.noticePanel.QQ_btn->setVisible(false);
  guild.sendProtocol("GetGuildQQGroup", {}, [this](const CSockMessage& reply) {
    qqGroupInfo_ = reply.body;
    this->ui.infoPanel.noticePanel.QQ_btn->setVisible(true);
  });

  ui.info_btn->onClick([this] { show(false); });
  ui.member_btn->onClick([this] { show(true); });
  panel.noticePanel.QQ_btn->onClick([this] { showGroups(); });
  // The notice is read at the click, so the window starts from the latest text and not the one
  // known on construction.
  panel.noticePanel.edit_btn->onClick([this] { putOver(&guild_, ::make<CGuildNote>(guild_.myGuild()["guild"]["onlineTips"]["guildTips"].text())); });
  panel.unionPanel.give->onClick([this] { putOver(&guild_, ::make<CGuildTally>(guild_.myGuild()["huFuNum"].num())); });
  panel.unionPanel.lvupPanel.lvup_btn->onClick([this] {
    guild_.pay(*this->ui.infoPanel.unionPanel.lvupPanel.lvup_btn, "LevelUpGuild", {}, [this] { guild_.sendProtocol("GetMyGuildData"); });
  });
  panel.quit->onClick([this] { toQuit(); });
  // Officers may have dealt with applications in that window, so the red point is checked again
  // when it closes.
  panel.admin->onClick([this] { guild_.add(::make<CGuildManageLayer>(guild_, [this] { refreshRedPoint(); }), Level::Window); });
  refreshRedPoint();
  show(false);
}

// Only asks for the data; the page is drawn when the reply reaches the handler set in the
// constructor.
void GuildInfoTab::open() { guild_.ask("GetMyGuildData"); }

void GuildInfoTab::show(bool members) {
  chooseTab(std::array<Ref<Button>, 2>{ui.info_btn, ui.member_btn}, members);
  ui.infoPanel->setVisible(!members);
  ui.memberPanel->setVisible(members);
  // The member list is cleared and requested anew each time its page is chosen, and not before the
  // first time.
  if (members) members_.open();
}

void GuildInfoTab::refresh() {
  const Value &mine = guild_.myGuild(), &guild = mine["guild"];
  auto& panel = ui.infoPanel;
  ui.unionID->setText("公会ID:" + guild["guildId"].toText());

  auto& about = panel.unionPanel;
  // The construction needed is kept with the level it leads to, so a guild of level 3 looks up
  // level 4. If that asks for 500 and the guild has 120, the text is "120/500"; without a next
  // level it is "120/-".
  const auto next = dataCenter->takeGuildLvUpConfig(guild["guildLv"].num() + 1);
  about.flag.pic->setPicture(resHelper->getGuildFlagByType(guild["flagTypeId"].num()));
  about.flag.flag_name->setText(guild["guildFlag"].text());
  about.name->setText(guild["guildName"].text());
  about.leader->setText("会长:" + guild["leaderName"].text());
  about.level->setText(guild["guildLv"].toText() + "级");
  about.member.info->setText(std::to_string(guild["memberNum"].num()) + "/" + std::to_string(guild["maxNum"].num()));
  about.huFu.info->setText(std::to_string(guild["huFu"].num()));
  about.construction.info->setText(std::to_string(guild["construction"].num()) + "/" + (next ? next["needConstruction"].toText() : "-"));
  about.honour.info->setText(std::to_string(guild["honour"].num()));
  refreshLevelUp(guild);

  panel.myPanel.picbkg.pic->setPicture(resHelper->getMyHeadPic());
  panel.myPanel.post->setText(dataCenter->takeGuildRoleConfig(mine["guildPost"].num()).text("name"));
  panel.myPanel.construction->setText(std::to_string(mine["guildConstruction"].num()));
  panel.myPanel.honor->setText(std::to_string(mine["guildHonor"].num()));
  refreshNotice(guild["onlineTips"]);
  // The buttons follow the rights of the player's post, and since refresh sets them each time, a
  // change of post shows with the next reply.
  panel.noticePanel.edit_btn->setVisible(dataCenter->checkGuildPermission("info"));
  panel.admin->setVisible(dataCenter->checkGuildPermission("user"));
  panel.quit->setVisible(!dataCenter->checkGuildPermission("transfer"));  // the leader can't leave
}

void GuildInfoTab::refreshLevelUp(const Value& guild) {
  auto& panel = ui.infoPanel.unionPanel.lvupPanel;
  panel->setVisible(dataCenter->checkGuildPermission("upgrade"));
  // The callback fetches the guild's data, so what follows the waiting time is drawn from a fresh
  // reply and not worked out here.
  showCountDown(*panel.lvup_btn.CD, guild["cd"].num(), [this] { guild_.sendProtocol("GetMyGuildData"); });
}

void GuildInfoTab::refreshNotice(const Value& tips) {
  // One record yields both texts, the notice itself and the line about its change, so they are
  // always set together.
  const auto [notice, changed] = dataCenter->parseGuildTips(tips);
  ui.infoPanel.noticePanel.info->setText(notice);
  ui.infoPanel.noticePanel.changed->setText(changed);
}

void GuildInfoTab::refreshRedPoint() { ui.infoPanel.admin.redpoint->setVisible(Logic->checkNotifyEventFlag(kApplied)); }

void GuildInfoTab::toQuit() {
  // The waiting time comes from the game's parameters, so the warning follows the configured
  // value.
  const std::string wait = Tools->toTimeDHMS(dataCenter->takeConfigSysParam("GUILD_EXIT_TIME").real("paraValue")).text;
  CConfirmDialog::create({.text = "是否确认退出公会?退出后" + wait + "不可加入公会，你的公会贡献将被清空!", .callback = [this](bool yes) {
    if (!yes) return;
    guild_.pay(*ui.infoPanel.quit, "QuitGuild", {}, [this] {
      // The guild's name is still needed for the message, so the screen is removed last.
      CSystemTips::create("已退出公会" + guild_.myGuild()["guild"]["guildName"].text());
      guild_.remove();
    });
  }, .parent = &guild_});
}

void GuildInfoTab::showGroups() {
  const auto rights = dataCenter->takeGuildRoleConfig(guild_.myGuild()["guildPost"].num()).num("permission");
  // The last argument is true only if the post's permission number equals kAllRights exactly; a
  // post that lacks any of them gets false.
  putOver(&guild_, CShowQQGroup::createLayer(
                       qqGroupInfo_["systemGroup"].text(), qqGroupInfo_["systemQQUrl"].text(), qqGroupInfo_["guildGroup"].text(), rights == kAllRights));
}
}  // namespace qel::ui
