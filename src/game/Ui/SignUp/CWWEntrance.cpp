/*
 * Shows the notice and the head count of one side in a war for a city, and leads on to its
 * members, its armies, the notice editor and the battle. The parent window is asked whether the
 * player has signed up, and it sends the summons to his guild.
 */
#include "game/Ui/SignUp/CWWEntrance.h"

#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/SignUp/CNoticeChange.h"
#include "game/Ui/SignUp/SideAdmin.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CWWEntrance::CWWEntrance(CBigMapCity& parent, int64_t cityId, int group) : parent_(&parent), cityId_(cityId), group_(group) {
  auto& panel = ui.bkgPanel;
  // Without data for the side the notice stays empty and the count is 0; with a capacity of 50 it
  // reads "0/50".
  const auto* side = warSide(cityId, group);
  panel.titlePanel.title->setText(warCityName(cityId) + "战场公告");
  panel.broadcastPanel.info->setText(side ? side->notice : "");
  panel.personNum.name->setText(group == signup::kAttack ? "进攻方总人数：" : "防守方总人数：");
  panel.personNum.info->setText(std::to_string(side ? int64_t(side->curNum) : 0) + "/" + std::to_string(signup::capacity(cityId, group)));
  listen("UpdateNoticeSuccess", [this](const Value& changed) {
    CSystemTips::create("设置公告成功！");
    ui.bkgPanel.broadcastPanel.info->setText(changed["notice"].text());
  });
}

void CWWEntrance::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  const auto refuse = [](const char* why) { CSystemTips::create(why); };
  // The buttons rely on the parent, so without it any press just closes the window.
  if (!parent_) return remove();
  if (panel.playerList_btn == &sender || panel.admin_btn == &sender) {
    if (!parent_->beAlreadyEnroll()) return refuse("您未报名参战！");
    if (panel.admin_btn == &sender) putOver(this, ::make<sideAdmin::CAddArmy>(cityId_));
    else putOver(this, ::make<CMember>(CMember::Setting{.cityId = cityId_}));
  } else if (panel.broadcastPanel.editor_btn == &sender) {
    // He has to be an official and also signed up for this very side as a member of its guild.
    if (!CBigMapCity::bePowerfulMan() || !parent_->beAlreadyEnrollToGroup(group_)) return refuse("您没有更改公告的权限");
    putOver(this, ::make<CNoticeChange>(cityId_, panel.broadcastPanel.info->text(), group_));
  } else if (panel.start_btn == &sender) {
    if (WorldMapData->GlobalCityData->currPeriod != signup::Battle) return refuse("当前非战斗时间，无法进入");
    remove();
    Logic->enterGVGBattle(cityId_);
  } else if (panel.unionBroadcast_btn == &sender) {
    parent_->sendGuildSummon(group_);
  }
}
}  // namespace qel::ui
