/*
 * Runs three tabs: founding a guild, joining one, and invitations. changePage shows one panel and
 * starts its part, while search and changeBatch replace what the join list shows. The red point on
 * the invitations follows a flag kept in Logic, outside this window, and opening that tab clears
 * both. A notice that an application has passed leads on to the guild's own screen.
 */
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"

#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr char kInvited[] = "NewGuildInvite";
}

AskForGuildLayer::AskForGuildLayer()
    : create_(*this, ui.bkgPanel.Build_Panel), join_(*this, ui.bkgPanel.Join_Panel.guilds, "GetRecommendGuild", "guildList", false),
      invited_(*this, ui.bkgPanel.Invited_Panel.guilds, "GetApplyMeGuild", "inviteGuildList", true) {
  ui.bkgPanel.tagPanel.invited_btn.redpoint->setVisible(Logic->checkNotifyEventFlag(kInvited));
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == kInvited) ui.bkgPanel.tagPanel.invited_btn.redpoint->setVisible(true);
    // The red point is dealt with first, because all types but a passed application end here.
    if (type.text() != "GuildApplyPass") return;
    CSystemTips::create("恭喜主公,已成功加入公会!");
    turnToGuildLayer();
  });
  listen("BaseInfoUpdate", [this] { create_.checkCost(); });  // he may have bought ingots meanwhile
  changePage(Build);
}

void AskForGuildLayer::enter() {
  create_.checkCost();
  guide::done();
}

void AskForGuildLayer::changePage(Page page) {
  auto& panels = ui.bkgPanel;
  chooseTab(std::array<Ref<Button>, 3>{panels.tagPanel.build_btn, panels.tagPanel.join_btn, panels.tagPanel.invited_btn}, page);
  panels.Build_Panel->setVisible(page == Build);
  panels.Join_Panel->setVisible(page == Join);
  panels.Invited_Panel->setVisible(page == Invited);
  if (page == Build) create_.checkCost();
  if (page == Join) join_.open();
  if (page != Invited) return;
  // The flag must go together with the red point; if it stayed, the constructor would light the
  // point again the next time.
  Logic->clearNotifyEventFlag(kInvited);
  panels.tagPanel.invited_btn.redpoint->setVisible(false);
  invited_.open();
}

void AskForGuildLayer::search() {
  const std::string& name = ui.bkgPanel.Join_Panel.searchPanel.TextField_1->text();
  // The old rows go at once, so searching for an empty name just clears the list and sends
  // nothing.
  join_.clear();
  if (name.empty()) return;
  // A guild that was found is wrapped as a list of one, since show takes lists; otherwise it gets
  // an empty Value.
  sendProtocol("FindGuildByName", {{"guildName", name}},
               [this](const CSockMessage& reply) { join_.show(reply.body.has("guild") ? Value::list({reply.body["guild"]}) : Value()); });
}

void AskForGuildLayer::changeBatch() {
  pay(*ui.bkgPanel.Join_Panel.searchPanel.change_btn, "ChangeGuildInvite", {}, [this](const CSockMessage& reply) { join_.show(reply.body["guildList"]); });
}

void AskForGuildLayer::OnBtnClick(Button& sender) {
  auto& panels = ui.bkgPanel;
  if (panels.tagPanel.build_btn == &sender) changePage(Build);
  else if (panels.tagPanel.join_btn == &sender) changePage(Join);
  else if (panels.tagPanel.invited_btn == &sender) changePage(Invited);
  else if (panels.Join_Panel.searchPanel.search_btn == &sender) search();
  else if (panels.Join_Panel.searchPanel.change_btn == &sender) changeBatch();
}

// The true arrives in createLayer as `joined`, which picks the members' screen even while the
// stored guildId is still 0.
void AskForGuildLayer::turnToGuildLayer() { goOnTo(*this, "GuildLayer", true); }
}  // namespace qel::ui
