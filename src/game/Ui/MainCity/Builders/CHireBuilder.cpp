/*
 * Merges friends' builders from BaseInfoData with those of the SysBuilder table into one sorted
 * list and sends the hire request for the chosen one. The panel stays hidden until signal 10522
 * brings the first refreshUI, and every later signal rebuilds the whole list. A successful hire
 * closes the window and reports to the guide.
 */
#include "game/Ui/MainCity/Builders/CHireBuilder.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
CHireBuilder::CHireBuilder() {
  ui.infoPanel->setVisible(false);
  KingData->BaseInfoData->connect(10522, [this] { refreshUI(); }, sigPairs);
  sendProtocol("GetFriendBuilders");
}

void CHireBuilder::popActionCallBack() { guide::ready(); }

void CHireBuilder::refreshUI() {
  std::vector<Candidate> candidates;
  for (auto& [id, friend_] : KingData->BaseInfoData->friends)
    candidates.push_back({id, friend_->userName, friend_->icon, friend_->speed, friend_->userLv, friend_->employ != 0, false});
  // Table rows use entId as their userId and carry the NPC flag, which the request passes on so
  // that the two kinds of id can be told apart.
  for (auto row : Tools->requireConfig("config/Data/SysBuilder"))
    candidates.push_back({row.num("entId"), row.text("builderName"), row.text("iconPath"), row.num("speed"), row.num("level"), false, true});
  // False sorts before true, and the negated level puts high levels first: free 30, free 12, hired
  // 50. Equal ones keep their order, friends before table rows.
  std::stable_sort(candidates.begin(), candidates.end(), [](auto& a, auto& b) { return std::pair(a.employ, -a.userLv) < std::pair(b.employ, -b.userLv); });

  auto& list = ui.infoPanel.friendsListView;
  list->clear();
  for (auto& candidate : candidates) {
    auto row = list->append(ui.infoPanel.friendsListViewcell);
    row.namebkg.name->setText(candidate.userName);
    row.namebkg.level->setText("等级" + std::to_string(candidate.userLv));
    row.speedbkg.num->setText("建造速度：" + std::to_string(candidate.speed));
    row.picbkg.icon->setKeepSize(true);
    row.picbkg.icon->setPicture(resHelper->getHeadRectPic(candidate.icon));
    // Gray is only a look here: the button still gets its handler, and OnHireClick answers with a
    // tip.
    if (candidate.employ) Tools->setGray(*row.hire_btn);
    // The candidate is copied because the vector ends with this method while the handler lives on
    // with the row.
    row.hire_btn->onClick([this, candidate, button = row.hire_btn] { OnHireClick(candidate, *button); });
  }
  if (!std::exchange(shown_, true)) guide::ready();
  ui.infoPanel->setVisible(true);
}

void CHireBuilder::OnHireClick(const Candidate& candidate, Button& button) {
  if (candidate.employ) return void(CSystemTips::create("该好友已被他人雇佣。"));
  pay(button, "HireFriendBuilder", {{"npc", candidate.NPC}, {"userId", candidate.userId}}, [this] {
    remove();
    guide::done();
  });
}
}  // namespace qel::ui
