/*
 * Lets one of six corps be chosen for a member and sends the choice to the server. The place of a
 * button in btns_ plus one is the group's number, so the order of the add() calls matters.
 */
#include "game/Ui/Social/CGuildSetGroup.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
CGuildSetGroup::CGuildSetGroup(const Value& member) : member_(member) {
  ui.bkgPanel.title.name->setText(member["userName"].text());
  const auto add = [&](auto& button) {
    btns_.push_back(button);
    // The button is already in btns_, so the first one asks for the name of group 1.
    button.title->setText(dataCenter->takeGuildGroupName(int64_t(btns_.size())));
  };
  auto& groups = ui.bkgPanel.JobPanel;
  add(groups.QianJunXianFeng);
  add(groups.ZhongJunXianFeng);
  add(groups.HouJunXianFeng);
  add(groups.QianJun);
  add(groups.ZhongJun);
  add(groups.HouJun);
  if (const int64_t group = member["groupId"].num(); group >= 1 && group <= int64_t(btns_.size())) choose(size_t(group) - 1);
}

/// A second tap puts him into none.
void CGuildSetGroup::choose(size_t index) {
  sel_ = sel_ == index ? std::nullopt : std::optional(index);
  for (size_t i = 0; i < btns_.size(); i++) btns_[i]->setHighlighted(sel_ == i);
}

void CGuildSetGroup::save() {
  // The third button has index 2 and sends group 3; no choice sends 0.
  const int64_t group = sel_ ? int64_t(*sel_) + 1 : 0;
  pay(*ui.bkgPanel.btnPanel.OK_btn, "SetGuildGroup", Value{{"userId", member_["userId"]}, {"groupId", group}}, [this, group] {
    CSystemTips::create("军团设定完成");
    // Other screens learn of the change by this event. It reads member_ and so comes before
    // remove().
    eventManager->sendEvent(
        "UserPanelOperation", {{"operation", "SetGroup"}, {"userId", member_["userId"]}, {"userName", member_["userName"]}, {"data", group}});
    remove();
  });
}

void CGuildSetGroup::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.btnPanel.cancel_btn == &sender) remove();
  else if (ui.bkgPanel.btnPanel.OK_btn == &sender) save();
  else
    for (size_t i = 0; i < btns_.size(); i++)
      if (btns_[i] == &sender) choose(i);
}
}  // namespace qel::ui
