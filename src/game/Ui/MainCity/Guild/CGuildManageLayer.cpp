/*
 * Runs the window for managing the guild: settings, applications, invitations, and sending members
 * away. changeTag switches the tabs; it asks for the settings on each visit, and clears and
 * reopens one of three paged lists for the others. Those lists build their rows through
 * addApplicant, addInvited and addMember. Answers come back in two ways: through callbacks given
 * with a request, and through the handlers for GetGuildSettingRes and KickGuildMemberRes set up in
 * the constructor. tag_ holds the open tab and selKicked_ the members chosen to go.
 */
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/GuildRecords.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Helper.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/MainCity/Guild/CGuildChangeNameLayer.h"
#include "game/Ui/MainCity/Guild/CGuildTransferGuildLayer.h"
#include "game/Ui/Social/SendMails.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr char kApplied[] = "NewGuildApply";
constexpr int kLeader = 1;

// Describes one of the three lists. A reply with rows hides the tip, but none shows it again, so
// whoever clears a list has to show it first. The member list passes no tip, which the check
// allows for.
PagedList::How listOf(const char* request, const char* rows, const char* key, const Ref<Node>& emptyTip, std::function<void(size_t, const Value&)> add) {
  return {.request = request, .add = std::move(add), .rows = rows, .key = key, .onReply = [emptyTip, rows](const Value& reply) {
    if (emptyTip && reply[rows].size()) emptyTip->setVisible(false);
  }};
}

/// How long ago somebody was here.
std::string lastSeen(int64_t ms) {
  // Units are rounded down and the largest that isn't 0 wins: 150 minutes are 2 hours and 0 days,
  // so the text says 2小时前. Less than a minute, or a time ahead of the clock, gives 刚刚.
  const int64_t minutes = (Tools->getTime() - ms) / 60000, hours = minutes / 60, days = hours / 24;
  return days > 0 ? std::to_string(days) + "天前" : hours > 0 ? std::to_string(hours) + "小时前" : minutes > 0 ? std::to_string(minutes) + "分钟前" : "刚刚";
}

/// Disbanding and a change of the leader take their time, in which who may do it can stop it and all others see it coming.
template <class Panel> void showWait(const Panel& panel, const Ref<Button>& start, int64_t end, bool mayDo) {
  // When the time is up, the callback draws the panel again with an end of 0. It captures by value
  // because it runs long after this call has returned.
  const bool runs = showCountDown(*panel.CD, end, [=] { showWait(panel, start, 0, mayDo); });
  panel.tip->setVisible(runs && !mayDo);
  // The start button lies inside this panel too, so without the right neither button can be seen,
  // whatever the next two lines set.
  panel.btnPanel->setVisible(mayDo);
  panel.btnPanel.cancel_btn->setVisible(runs);
  start->setVisible(!runs);
}

// Digits only: a sign, a blank or a decimal point fails, and so does an empty text.
bool isNumber(const std::string& text) { return !text.empty() && text.find_first_not_of("0123456789") == text.npos; }
}  // namespace

CGuildManageLayer::CGuildManageLayer(CGuildInfoLayer& guild, std::function<void()> closed)
    : guild_(guild), closed_(std::move(closed)),
      applicants_(*this, ui.bkgPanel.appliedListPanel.applyListView,
                  listOf("GetUserApply", "userList", "inviteId", ui.bkgPanel.appliedListPanel.empty_tip,
                         [this](size_t at, const Value& entry) { addApplicant(at, entry); })),
      invited_(
          *this, ui.bkgPanel.invitePanel.inviteListView,
          listOf("GetInviteUser", "userList", "inviteId", ui.bkgPanel.invitePanel.empty_tip, [this](size_t at, const Value& entry) { addInvited(at, entry); })),
      members_(*this, ui.bkgPanel.go_away_Panel.memberListView,
               listOf("GetGuildMember", "guildMemberList", "userId", nullptr, [this](size_t at, const Value& entry) { addMember(at, entry); })) {
  auto& panels = ui.bkgPanel;
  // btns_ and views_ are read with the same tab index, so their entries must keep the same order.
  btns_ = {panels.tagPanel.set_btn, panels.tagPanel.appliedList_btn, panels.tagPanel.invite_btn, panels.tagPanel.go_away_btn};
  views_ = {panels.setPanel, panels.appliedListPanel, panels.invitePanel, panels.go_away_Panel};
  checkRights();
  panels.tagPanel.appliedList_btn.redpoint->setVisible(Logic->checkNotifyEventFlag(kApplied));
  // Runs for each reply with the settings, whoever asked for them, so the countdowns also follow a
  // change made in another window. The input fields are filled only by the callback in changeTag.
  registerCmd("GetGuildSettingRes", [this](const CSockMessage& reply) { showWaits(reply.body); });
  registerCmd("KickGuildMemberRes", [this](const CSockMessage& reply) { kicked(reply.body["targetUserId"]); });
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == kApplied) ui.bkgPanel.tagPanel.appliedList_btn.redpoint->setVisible(true);
    // The rights were applied once, when the window was built. A new post therefore closes it, and
    // the next opening checks them afresh.
    if (type.text() != "GuildPosChange") return;
    CSystemTips::create("您的公会职位发生了变化!");
    remove();
  });
  changeTag(Setting);
}

// One right, "user", decides on three tabs at once. The button for the name is hidden without its
// right, while the others stay visible but disabled.
void CGuildManageLayer::checkRights() {
  const auto may = [](const char* right) { return dataCenter->checkGuildPermission(right); };
  btns_[Setting]->setEnabled(may("autopermit"));
  for (const size_t tab : {Applied, Invite, GoAway}) btns_[tab]->setEnabled(may("user"));
  ui.bkgPanel.setPanel.btnPanel.otherPanel.changeName_btn->setVisible(may("guildname"));
  ui.bkgPanel.setPanel.btnPanel.otherPanel.Mail_btn->setEnabled(may("mail"));
}

void CGuildManageLayer::changeTag(size_t tag) {
  views_[tag_]->setVisible(false);
  tag_ = tag;
  chooseTab(btns_, tag);
  if (tag == Setting) {
    sendProtocol("GetGuildSetting", {}, [this](const CSockMessage& reply) {
      showSetting(reply.body);
      // The panel waits for its data, and the check keeps a late reply from showing it on top of a
      // tab opened meanwhile.
      views_[Setting]->setVisible(tag_ == Setting);
    });
    return;
  }
  views_[tag]->setVisible(true);
  if (tag == Applied) {
    // Opening the list counts as having seen the applications. If the flag stayed, the red point
    // would be back with the next window.
    Logic->clearNotifyEventFlag(kApplied);
    ui.bkgPanel.tagPanel.appliedList_btn.redpoint->setVisible(false);
  }
  // The rows are built anew without their frames, so the choice has to go as well; otherwise
  // btnKickUser would send ids that no longer look chosen.
  selKicked_.clear();
  auto& list = tag == Applied ? applicants_ : tag == Invite ? invited_ : members_;
  list.clear();
  // Shown before the list is opened, because a reply can only hide them.
  ui.bkgPanel.appliedListPanel.empty_tip->setVisible(true);
  ui.bkgPanel.invitePanel.empty_tip->setVisible(true);
  list.open();
}

// Settings

void CGuildManageLayer::showSetting(const Value& info) {
  auto& panel = ui.bkgPanel.setPanel;
  panel.showToFresh.TextField_12->setText(info["guildIntroduction"].text());
  panel.autoAdminPanel.CheckBox_1->setOn(info["setting"]["isOpen"].truthy());
  panel.autoAdminPanel.conditionPanel.conditon1.TextField_1->setText(std::to_string(info["setting"]["userLv"].num()));
  panel.autoAdminPanel.conditionPanel.conditon2.TextField_1->setText(std::to_string(info["setting"]["towerLv"].num()));
}

/// The fields keep what is being typed there.
void CGuildManageLayer::showWaits(const Value& info) {
  auto& panel = ui.bkgPanel.setPanel.btnPanel;
  showWait(panel.breakUnion, panel.breakUnion.btnPanel.breakUnion_btn, info["dismissCD"].num(), dataCenter->checkGuildPermission("disband"));
  showWait(panel.demiseCaptain, panel.demiseCaptain.btnPanel.demise_btn, info["changeLeaderCD"].num(), dataCenter->checkGuildPermission("transfer"));
}

void CGuildManageLayer::btnSetGuildIntroduction() {
  auto& panel = ui.bkgPanel.setPanel.showToFresh;
  pay(*panel.btn, "ChangeGuildIntroduction", {{"guildIntroduction", panel.TextField_12->text()}}, [] { CSystemTips::create("设置完成"); });
}

void CGuildManageLayer::btnSetAutoPermit() {
  auto& panel = ui.bkgPanel.setPanel.autoAdminPanel;
  const std::string &level = panel.conditionPanel.conditon1.TextField_1->text(), &floor = panel.conditionPanel.conditon2.TextField_1->text();
  Value permit{{"isOpen", panel.CheckBox_1->on()}};
  // The two levels are checked and sent only if the box is ticked. Switched off, the request holds
  // isOpen alone, and nonsense in the fields doesn't stop it.
  if (panel.CheckBox_1->on()) {
    if (!isNumber(level) || !isNumber(floor)) {
      CSystemTips::create("请输入正确的数字");
      return;
    }
    permit.set("userLv", Value(level).num());
    permit.set("towerLv", Value(floor).num());
  }
  pay(*panel.btn, "ChangeGuildAutoPermit", {{"permitInfo", permit}}, [this] {
    CSystemTips::create("设置完成");
    sendProtocol("GetGuildSetting");
  });
}

void CGuildManageLayer::btnDisband() {
  // The waiting time named in the question depends on the guild's level, which is taken from the
  // data held by the guild window.
  const auto level = dataCenter->takeGuildLvUpConfig(guild_.myGuild()["guild"]["guildLv"].num());
  change(*ui.bkgPanel.setPanel.btnPanel.breakUnion.btnPanel.breakUnion_btn, "DismissGuild",
         "公会解散需要" + timeLeft::hoursMinutes(level.real("dismissSecond")) + ",解散后将不可恢复,是否确认?");
}

// Serves for disbanding, for stopping that, and for stopping a change of the leader. After success
// it asks for the settings, and their handler redraws both countdowns. The button is kept as a
// Ref, since the dialog answers after this call has returned.
void CGuildManageLayer::change(Button& button, const char* request, const std::string& question) {
  CConfirmDialog::create({.text = question, .callback = [this, button = Ref<Button>(&button), request](bool yes) {
    if (yes) pay(*button, request, {}, [this] { sendProtocol("GetGuildSetting"); });
  }, .parent = this});
}

void CGuildManageLayer::btnChangeName() { putOver(this, ::make<CGuildChangeNameLayer>(guild_.myGuild()["guild"])); }

// Applications

void CGuildManageLayer::addApplicant(size_t at, const Value& entry) {
  const data::UserApplyInfo who(entry);
  const auto row = ui.bkgPanel.appliedListPanel.applyListView->insert(at, ui.bkgPanel.appliedListPanel.applyListViewcell);
  row.name->setText(who.userName);
  row.lv->setText(std::to_string(who.userLv) + "级");
  row.power->setText(std::to_string(who.powerNum));
  row.time->setText(CHelper::postWhen(who.applyTime / 1000));
  // Both buttons go into the request together, as an applicant is either accepted or refused.
  const std::vector<Ref<Button>> buttons{row.ok_btn, row.refuse_btn};
  row.ok_btn->onClick([this, buttons, entry] { answer(buttons, "PermitUserApply", entry, "恭喜" + entry["userName"].text() + "加入本公会!"); });
  row.refuse_btn->onClick([this, buttons, entry] { answer(buttons, "RefuseUserApply", entry, ""); });
}

// An empty toast means that nothing is announced, as for a refusal.
void CGuildManageLayer::answer(const std::vector<Ref<Button>>& buttons, const char* request, const Value& applicant, const std::string& toast) {
  pay(buttons, request, {{"id", applicant["inviteId"]}}, [this, row = buttons[0], toast] {
    if (!toast.empty()) CSystemTips::create(toast);
    // The accept button serves to find its row. The list may have been rebuilt before the reply,
    // so the Ref is tested first.
    if (row) applicants_.remove(*row);
    // Once the last row is gone the list is loaded again, as more applicants may be waiting than
    // were shown.
    if (!applicants_.count()) listApplicants();
  });
}

void CGuildManageLayer::answerAll(Button& button, const char* request) {
  pay(button, request, {}, [this] { listApplicants(); });
}

/// Lists all who still wait: not all were on the list, and a full guild takes in some of them only.
void CGuildManageLayer::listApplicants() {
  applicants_.clear();
  ui.bkgPanel.appliedListPanel.empty_tip->setVisible(true);
  applicants_.open();
}

// Invitations

void CGuildManageLayer::addInvited(size_t at, const Value& entry) {
  const data::UserApplyInfo who(entry);
  const auto row = ui.bkgPanel.invitePanel.inviteListView->insert(at, ui.bkgPanel.invitePanel.inviteListViewcell);
  row.name->setText(who.userName);
  row.lv->setText(std::to_string(who.userLv) + "级");
  row.power->setText(std::to_string(who.powerNum));
  row.cancel_btn->onClick([this, button = row.cancel_btn, id = who.inviteId.value()] {
    pay(*button, "CancelInvite", {{"inviteId", id}}, [this, button] {
      // The row may be gone by the time the reply comes; the tip is set from the count either way.
      if (button) invited_.remove(*button);
      ui.bkgPanel.invitePanel.empty_tip->setVisible(invited_.count() == 0);
    });
  });
}

void CGuildManageLayer::btnSearchUserToInvite() {
  auto& panel = ui.bkgPanel.invitePanel.searchPanel;
  const std::string& name = panel.TextField_1->text();
  if (name.empty()) {
    CSystemTips::create("请输入要邀请的君主名称");
    return;
  }
  // Success only brings a message; this callback doesn't add the new invitation to the list.
  pay(*panel.invite_btn, "InviteUserJoinGuild", {{"userName", name}}, [] { CSystemTips::create("已发出邀请"); });
}

// Members to be sent away

void CGuildManageLayer::addMember(size_t at, const Value& entry) {
  const data::GuildUserInfo member(entry);
  const auto row = ui.bkgPanel.go_away_Panel.memberListView->insert(at, ui.bkgPanel.go_away_Panel.memberListViewcell);
  // The leader and the player himself can't be sent away. Their rows are hidden rather than left
  // out, so that positions in the list still match `at`. This is why looksEmpty is asked here and
  // not the number of rows.
  row->setVisible(member.guildPost != kLeader && !dataCenter->isMe(member.userId));
  ui.bkgPanel.go_away_Panel.none_tip->setVisible(ui.bkgPanel.go_away_Panel.memberListView->looksEmpty());
  row.name->setText(member.userName);
  row.lv->setText(std::to_string(member.userLv) + "级");
  row.power->setText(std::to_string(member.powerNum));
  row.contribution->setText(std::to_string(member.guildConstruction));
  row.time->setText(lastSeen(member.loginTime));
  row->onClick([this, frame = row.select_frame, id = int64_t(member.userId)] {
    // insert reports whether the id was new: the first tap chooses the member and shows the frame,
    // the second takes both back.
    const bool chosen = selKicked_.insert(id).second;
    if (!chosen) selKicked_.erase(id);
    frame->setVisible(chosen);
  });
}

void CGuildManageLayer::btnKickUser() {
  if (selKicked_.empty()) {
    CSystemTips::create("你没有选择任何成员");
    return;
  }
  CConfirmDialog::create({.text = "是否确认将选定人员踢出公会?", .callback = [this](bool yes) {
    // The ids are collected when yes is pressed. No callback is needed, because the handler for
    // KickGuildMemberRes calls kicked.
    if (yes) pay(*ui.bkgPanel.go_away_Panel.away_btn, "KickGuildMember", {{"targetUserId", Value::list({selKicked_.begin(), selKicked_.end()})}});
  }, .parent = this});
}

// Goes by the ids in the reply and not by the choice, so a member whom the server didn't name
// keeps his row. Ids without a loaded row are passed over.
void CGuildManageLayer::kicked(const Value& userIds) {
  for (auto& userId : userIds.items())
    if (const auto row = members_.rowOf("userId", userId)) {
      members_.remove(*row);
      selKicked_.erase(userId.num());
    }
  // Rows hidden by addMember may still be there, so the list can look empty without having a count
  // of 0.
  const bool none = ui.bkgPanel.go_away_Panel.memberListView->looksEmpty();
  ui.bkgPanel.go_away_Panel.none_tip->setVisible(none);
  if (none) members_.clear(), members_.open();  // not all were on the list
}

void CGuildManageLayer::OnBtnClick(Button& sender) {
  auto& panels = ui.bkgPanel;
  auto& setting = panels.setPanel;
  auto& disband = setting.btnPanel.breakUnion.btnPanel;
  auto& transfer = setting.btnPanel.demiseCaptain.btnPanel;
  // A tab button ends the search at once. The others are compared one after another, and a button
  // that matches none does nothing.
  for (size_t i = 0; i < btns_.size(); i++)
    if (btns_[i] == &sender) return changeTag(i);
  if (ui.close_btn == &sender) remove();
  else if (setting.showToFresh.btn == &sender) btnSetGuildIntroduction();
  else if (setting.autoAdminPanel.btn == &sender) btnSetAutoPermit();
  else if (disband.breakUnion_btn == &sender) btnDisband();
  else if (disband.cancel_btn == &sender) change(sender, "StopDismissGuild", "取消后倒计时将重置,是否确认?");
  else if (transfer.demise_btn == &sender) putOver(this, ::make<CGuildTransferGuildLayer>());
  else if (transfer.cancel_btn == &sender) change(sender, "StopChangeLeader", "是否取消禅让?");
  else if (setting.btnPanel.otherPanel.changeName_btn == &sender) btnChangeName();
  else if (setting.btnPanel.otherPanel.Mail_btn == &sender) SendMails::doWriteGuildMail();
  else if (panels.appliedListPanel.ALLok_btn == &sender) answerAll(sender, "PermitUserApplyAll");
  else if (panels.appliedListPanel.ALLrefuse_btn == &sender) answerAll(sender, "RefuseUserApplyAll");
  else if (panels.invitePanel.searchPanel.invite_btn == &sender) btnSearchUserToInvite();
  else if (panels.invitePanel.searchPanel.broadcast_btn == &sender) pay(sender, "SendBroadCast", {});
  else if (panels.go_away_Panel.away_btn == &sender) btnKickUser();
}
}  // namespace qel::ui
