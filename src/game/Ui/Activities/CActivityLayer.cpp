/*
 * Joins the server's counts for today with the task table, and derives from them the rows, the
 * points and the state of the chests. Each view rebuilds all of this, and a claimed chest simply
 * asks for a new view. Rows and tasks_ share their indexes, as do chests_ and ready_, and a press
 * is resolved through them.
 */
#include "game/Ui/Activities/CActivityLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("ActivityLayer", plain<CActivityLayer>); });

namespace {
constexpr int64_t kFull = 100;  // points for the last chest
}

CActivityLayer::CActivityLayer() : rows_(ui.bkgPanel.list_Panel.taskListView, ui.bkgPanel.list_Panel.taskListViewcell) {
  auto& bar = ui.bkgPanel.LoadingBar_Panel;
  // The order matters: a chest's index plus 1 is the id used for its claim and for its row in the
  // award table.
  chests_ = {bar.reward1_panel.chest, bar.reward2_panel.chest, bar.reward3_panel.chest, bar.reward4_panel.chest};
  eachDay([this] { enter(); });
}

void CActivityLayer::enter() {
  sendProtocol("GetDailyActivityView", {}, [this](const CSockMessage& reply) {
    // An answer without the award list leaves the screen as it was.
    if (reply.body.has("awardList")) showView(reply.body);
  });
}

void CActivityLayer::showView(const Value& view) {
  std::map<int64_t, int64_t> counts;
  for (auto& entry : view["numberList"].items()) counts[entry["activityId"].num()] = entry["num"].num();
  tasks_.clear();
  // A task that the server doesn't list counts as 0, because the map makes a zero for a new key. A
  // task for level 30 misses 5 levels at level 25, and none at 40.
  for (Row row : Tools->takeConfig("config/Data/main/DailyActivity"))
    tasks_.push_back({row, counts[row.num("id")], std::max<int64_t>(0, row.num("needLv") - KingData->BaseInfoData->usrLv)});
  // Unfinished tasks come first, those nearest to their end before others, then those that miss
  // fewer levels, then higher ids. So 2 of 4 stands before 1 of 4, and 4 of 4 stands last.
  const auto key = [](const Task& task) { return std::tuple(task.done() >= 1, -task.done(), task.missing, -task.config.num("id")); };
  std::sort(tasks_.begin(), tasks_.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  rows_.fill(tasks_.size(), [&](auto& row, size_t i) { showTask(row, tasks_[i]); });
  showChests(view["awardList"]);
}

void CActivityLayer::showTask(const decltype(config::ui::Mission::Task_activity_Layer::bkgPanel_t::list_Panel_t::taskListViewcell)& row, const Task& task) {
  const Row& config = task.config;
  const bool done = task.done() >= 1;
  row.task_pic->setPicture(config.text("icon"));
  row.name->setText(config.text("name"));
  row.taskinfo->setText(config.text("description"));
  row.count->setText(std::to_string(task.num) + "/" + std::to_string(config.num("maxNum")));
  row.giftPanel.num->setText("+" + std::to_string(config.num("point")));
  row.btnPanel.tip->setVisible(task.missing > 0);
  row.btnPanel.tip->setText("君主等级" + std::to_string(config.num("needLv")) + "级开启");
  // At most one of tip, way and finish mark is visible: missing levels rule out the other two, and
  // being done decides between those. A task without a jump id has no way to show.
  row.btnPanel.go_btn->setVisible(!task.missing && !done && config.num("jumpId"));
  row.btnPanel.finish_btn->setVisible(!task.missing && done);
}

void CActivityLayer::showChests(const Value& awards) {
  int64_t points = 0;
  for (auto& task : tasks_) points += task.num * task.config.num("point");
  auto& bar = ui.bkgPanel.LoadingBar_Panel;
  bar->setVisible(true);
  bar.pointPanel.num->setText(std::to_string(points));
  // Points above the full number are cut here, so the bar ends at 100 percent; the text beside it
  // shows them all.
  bar.LoadingBar_bkg.LoadingBar->setPercent(float(std::min(points, kFull)) * 100 / kFull);
  ready_.assign(chests_.size(), false);
  for (size_t i = 0; i < chests_.size(); i++) {
    // Four chests need 25, 50, 75 and 100 points. With 60 points the first two are ready unless
    // they were taken.
    const int64_t need = int64_t(i + 1) * kFull / int64_t(chests_.size());
    const bool taken = awards.at(i)["isGain"].truthy();
    ready_[i] = points >= need && !taken;
    chests_[i].info->setText(std::to_string(points) + "/" + std::to_string(need));
    chests_[i].btn.pic->setPicture(taken ? "risk_box_empty.png" : "risk_box_close.png");
    // A chest that isn't ready yet stays touchable, since a press on it opens the preview.
    chests_[i].btn->setTouchEnabled(!taken);
    setEffect(*chests_[i].btn, ready_[i], "effect_plist/UI_ZhanYiBaoXiang", "fire", 0.6f);
  }
  // One ready chest is enough for "Y".
  eventManager->sendEvent("ActivityFinish", std::find(ready_.begin(), ready_.end(), true) != ready_.end() ? "Y" : "N");
}

void CActivityLayer::preview(int64_t chest) {
  const Row row = Tools->takeConfig("config/Data/main/PointAward", chest);
  add(::make<GiftList>(awardsOf(row.num("dropEntId"))), Level::Window)->tell("当活跃积分达到" + std::to_string(row.num("point")) + "可得到此奖励");
}

void CActivityLayer::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < chests_.size(); i++) {
    if (chests_[i].btn != &sender) continue;
    const int64_t chest = int64_t(i) + 1;
    // Asked at the press, not when drawn: after a claim the flag is off, so another press before
    // the new view comes shows the preview instead of claiming twice.
    if (!ready_[i]) return preview(chest);
    pay(sender, "GetDailyActAward", {{"awardId", chest}}, [this, i] {
      ready_[i] = false;  // until the new view shows it empty
      enter();
    });
    return;
  }
  for (size_t i = 0; i < rows_.size(); i++)
    if (rows_[i].btnPanel.go_btn == &sender) return void(goThere(tasks_[i].config.num("jumpId"), this));
}
}  // namespace qel::ui
