/*
 * Hosts the five tabs of the guild window. Buttons, panels and tab objects stand in three arrays
 * in the order of the Tab enum, so one index serves them all and a new tab needs its place in
 * each. changeTag hides the old panel and opens the new tab, whose request through ask brings up
 * its panel. Notices from the server renew the guild's data or close the window.
 */
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"

#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Guild/GuildDiaryTab.h"
#include "game/Ui/MainCity/Guild/GuildInfoTab.h"
#include "game/Ui/MainCity/Guild/GuildPaymentTab.h"
#include "game/Ui/MainCity/Guild/GuildShopTab.h"
#include "game/Ui/MainCity/Guild/GuildTechTab.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
CGuildInfoLayer::CGuildInfoLayer() {
  auto& panels = ui.bkgPanel;
  auto& tags = panels.tagPanel;
  btns_ = {tags.Union_info_btn, tags.Union_skill_btn, tags.Union_shop_btn, tags.Union_diary_btn, tags.Union_payment_btn};
  views_ = {panels.Union_info_Panel, panels.Union_skill_Panel, panels.Union_shop_Panel, panels.Union_diary_Panel, panels.Union_payment_Panel};
  registerCmd("GetMyGuildDataRes", [this](const CSockMessage& reply) { myGuild_ = reply.body; });  // first: the tabs read it
  registerCmd(
      "ChangeGuildNoteRes", [this](const CSockMessage& reply) { myGuild_.set("guild", myGuild_["guild"]).set("onlineTips", reply.body["onlineTips"]); });
  tabs_ = {::make<GuildInfoTab>(*this, panels.Union_info_Panel), ::make<GuildTechTab>(*this, panels.Union_skill_Panel),
           ::make<GuildShopTab>(*this, panels.Union_shop_Panel), ::make<GuildDiaryTab>(*this, panels.Union_diary_Panel),
           ::make<GuildPaymentTab>(*this, panels.Union_payment_Panel)};
  listen("NotifyEventMessage", [this](const Value& type) { notified(type.text()); });
  changeTag(Info);
  constexpr int kSkills = 2;  // whoever sent the player here wants that tab
  // Info is opened first in any case and the switch follows by a delayed call. The type is read
  // here, before setGuildType is called without a value.
  if (Logic->getGuildType() == kSkills) once([this] { changeTag(Skill); }, 10);
  Logic->setGuildType();
}

void CGuildInfoLayer::changeTag(size_t tag) {
  // On the constructor's first call tag_ is already Info, so the old and the new panel are the
  // same one.
  views_[tag_]->setVisible(false);
  tag_ = tag;
  chooseTab(btns_, tag);
  tabs_[tag]->open();
}

void CGuildInfoLayer::ask(const char* request) {
  // The tag is copied when asking. If the player goes from Shop to Diary before the reply, 2 == 3
  // fails and the shop's panel stays hidden.
  sendProtocol(request, {}, [this, tag = tag_] {
    if (tag == tag_) views_[tag]->setVisible(true);
  });
}

void CGuildInfoLayer::notified(const std::string& type) {
  if (type == "GuildPosChange") sendProtocol("GetMyGuildData");
  // Types other than these two leave farewell null and the window open; a changed post only needs
  // fresh data.
  const char* farewell = type == "GuildDismiss" ? "您的公会已经解散!" : type == "GuildKickOut" ? "您被踢出了公会!" : nullptr;
  if (!farewell) return;
  CSystemTips::create(farewell);
  remove();
}

void CGuildInfoLayer::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < btns_.size(); i++)
    if (btns_[i] == &sender) return changeTag(i);
  if (ui.bkgPanel.tagPanel.help_btn == &sender) putOver(this, ::make<CHelp>("rule_guild"));
}
}  // namespace qel::ui
