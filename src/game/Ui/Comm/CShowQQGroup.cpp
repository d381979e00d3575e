/*
 * Shows the game's group and the guild's, and runs the guild part through three states.
 * computeState derives the state from the right to change and the present number, and refresh
 * stores it and sets the texts, the field and the button's label to match. OnBtnClick goes by the
 * stored state, so what the guild button does agrees with its label. A changed number is taken
 * over when the reply to save arrives.
 */
#include "game/Ui/Comm/CShowQQGroup.h"

#include "engine/Device.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
namespace {
constexpr size_t kMostDigits = 14;

// Takes 1 to 14 digits without a leading zero: "10234" passes, "0123" and "12a" don't.
bool isGroupNumber(const std::string& text) {
  return !text.empty() && text.size() <= kMostDigits && text[0] != '0' && text.find_first_not_of("0123456789") == std::string::npos;
}
void copyGroup(const std::string& group) {
  Tools->copyToClipboard(group, [] { CSystemTips::create("群号已复制"); });
}
}  // namespace

std::unique_ptr<CShowQQGroup> CShowQQGroup::createLayer(const std::string& systemGroup, const std::string& systemQQUrl, const std::string& guildGroup,
                                                        bool permissionChange) {
  return make<CShowQQGroup>(systemGroup, systemQQUrl, guildGroup, permissionChange);
}

CShowQQGroup::CShowQQGroup(const std::string& systemGroup, const std::string& systemQQUrl, const std::string& guildGroup, bool permissionChange)
    : systemGroup_(systemGroup), systemQQUrl_(systemQQUrl), guildGroup_(guildGroup), permissionChange_(permissionChange) {
  ui.bkgPanel.QQPanel.Panel_1.num->setText(systemGroup);
  computeState();
}

// With the right to change but no number yet, the field opens at once, as there is nothing to show
// first.
void CShowQQGroup::computeState() { refresh(!permissionChange_ ? State::View : guildGroup_.empty() ? State::Editing : State::MayEdit); }

void CShowQQGroup::refresh(State state) {
  stateChange_ = state;
  const bool views = state == State::View, edits = state == State::Editing;
  auto& guild = ui.bkgPanel.QQPanel.Panel_2;
  ui.bkgPanel.textPanel.Text_2->setVisible(!views);
  ui.bkgPanel.textPanel.Text_3->setVisible(views);
  guild.num.info->setVisible(!edits);
  guild.num.info->setText(guildGroup_.empty() ? "暂无" : guildGroup_);
  guild.num.TextField->setVisible(edits);
  if (edits) guild.num.TextField->setText(guildGroup_);
  // Hidden only from a mere viewer while there is no number to copy.
  guild.btn->setVisible(!views || !guildGroup_.empty());
  guild.btn.info->setText(views ? "复制群号" : edits ? "保存" : "修改");
}

void CShowQQGroup::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.QQPanel.Panel_1.apply_btn == &sender) return openSystemGroup();
  switch (stateChange_) {
    case State::View: return copyGroup(guildGroup_);
    case State::MayEdit: return refresh(State::Editing);
    case State::Editing: return save();
  }
}

void CShowQQGroup::openSystemGroup() {
  copyGroup(systemGroup_);
  Device::openLink(systemQQUrl_);
}

void CShowQQGroup::save() {
  const std::string group = ui.bkgPanel.QQPanel.Panel_2.num.TextField->text();
  if (!isGroupNumber(group)) {
    CSystemTips::create("请输入正确的群号");
    return;
  }
  // Nothing to send; the number isn't empty here, so this leads from Editing back to MayEdit.
  if (group == guildGroup_) return computeState();
  // Until the reply comes the state stays Editing, and the number shown afterwards is the one in
  // the reply, not the one in the field.
  sendProtocol("ChangeGuildQQGroup", {{"guildGroup", group}}, [this](const CSockMessage& reply) {
    guildGroup_ = reply.body["guildGroup"].text();
    computeState();
    CSystemTips::create("修改群号成功");
  });
  CSystemTips::create("正在保存...");
}
}  // namespace qel::ui
