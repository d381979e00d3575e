/*
 * Offers the posts that rank below the player's own and sends the chosen one to the server.
 * Buttons of other posts are hidden but stay in btns_, so an index can point to a hidden one and
 * save() has to check for it.
 */
#include "game/Ui/Social/CGuildSetPost.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
CGuildSetPost::CGuildSetPost(const Value& member) : member_(member) {
  ui.bkgPanel.title.name->setText(member["userName"].text());
  const int64_t mine = dataCenter->takeGuildRoleConfig(KingData->BaseInfoData->guildPost).num("postOrder");
  const auto add = [&](auto& button, int64_t post) {
    const Row row = dataCenter->takeGuildRoleConfig(post);
    button.title->setText(row.text("name"));
    // A higher postOrder is a lower rank: for a player with 3, a post with 3 is hidden and one
    // with 4 is shown.
    button->setVisible(row.num("postOrder") > mine);
    btns_.push_back({button, post});
  };
  auto& jobs = ui.bkgPanel.JobPanel;
  add(jobs.FuHuiZhang, 2);
  add(jobs.GuanYuan, 6);
  add(jobs.YuanLao, 3);
  add(jobs.JingYing, 4);
  add(jobs.XinBing, 5);
  // The last button is the fallback. The member's present post replaces it only if its button is
  // visible.
  choose(btns_.size() - 1);
  for (size_t i = 0; i < btns_.size(); i++)
    if (btns_[i].first->visible() && member["guildPost"].num() == btns_[i].second) choose(i);
}

void CGuildSetPost::choose(size_t index) {
  sel_ = index;
  for (size_t i = 0; i < btns_.size(); i++) btns_[i].first->setHighlighted(i == index);
}

void CGuildSetPost::save() {
  // This happens when even the fallback is hidden and nothing else was tapped.
  if (!btns_[sel_].first->visible()) {
    CSystemTips::create("请选择一个职位");
    return;
  }
  const int64_t post = btns_[sel_].second;
  pay(*ui.bkgPanel.btnPanel.OK_btn, "SetGuildPost", Value{{"userId", member_["userId"]}, {"postId", post}}, [this, post] {
    CSystemTips::create("职位设定完成");
    eventManager->sendEvent("UserPanelOperation", {{"operation", "SetPost"}, {"userId", member_["userId"]}, {"userName", member_["userName"]}, {"data", post}});
    remove();
  });
}

void CGuildSetPost::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.btnPanel.cancel_btn == &sender) remove();
  else if (ui.bkgPanel.btnPanel.OK_btn == &sender) save();
  else
    for (size_t i = 0; i < btns_.size(); i++)
      if (btns_[i].first == &sender) choose(i);
}
}  // namespace qel::ui
