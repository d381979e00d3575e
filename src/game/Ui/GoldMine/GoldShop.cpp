/*
 * Runs a window with two tabs, the contest's tasks and the ranking in rank_. Opening the task tab,
 * a new day and a "GoldShopEvent" load the tasks, and the reply ends in list, which draws title,
 * red point and rows anew. A start or end of the contest sets up the tabs again. The tasks belong
 * to whoever opened the window and are held by reference, so they must outlive it.
 */
#include "game/Ui/GoldMine/GoldShop.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/SelectGainAwardLayer.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
GoldShop::GoldShop(GoldTasks& tasks) : tasks_(tasks) {
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == "GoldActStart" || type.text() == "GoldActEnd") {
      // Stores 0 for a start and 1 for an end, which is how gold::contestRuns reads it.
      GoldMineWarData->sts = type.text() == "GoldActEnd";
      initTagListPanel();
    } else if (type.text() == "GoldShopEvent" && hasTasks()) {
      load();
    }
  });
  eachDay([this] {
    if (hasTasks()) load();
  });
  showTitle();
  initTagListPanel();
}

// GoldTaskPanel listens for this and redraws from the same tasks, which may have been taken here.
void GoldShop::exit() { eventManager->sendEvent("goldMissionInfo"); }

/// Only in an area that two countries share, for a player of one of them.
bool GoldShop::hasTasks() const {
  const Row area = Tools->takeConfig("config/Data/main/OreArea", GoldMineWarData->goldMineId);
  const int64_t country = KingData->BaseInfoData->countryId;
  return area.num("oreType") == 1 && (area.num("countryId1") == country || area.num("countryId2") == country);
}

/// The tasks stand first while the contest runs. The first tab opens.
void GoldShop::initTagListPanel() {
  const auto& tags = ui.bkgPanel.tagPanel;
  const bool first = hasTasks() && gold::contestRuns();
  tags.task_btn->setVisible(hasTasks());
  tags.task_btn->setIndex(first ? 0 : 1);
  changeTag(first);
  // changeTag loads only for the task tab. With the ranking in front the tasks are still needed
  // for the red point and the title.
  if (hasTasks() && !first) load();
}

void GoldShop::changeTag(bool tasks) {
  const auto& tags = ui.bkgPanel.tagPanel;
  onTasks_ = tasks;
  chooseTab(std::vector<Ref<Button>>{tags.rank_btn, tags.task_btn}, tasks);
  setEffect(*tags.task_btn, tasks && gold::contestRuns(), "effect_plist/UI_RenWuSaoGuang", "animation", 0.76f);
  ui.bkgPanel.countryTask_Panel->setVisible(tasks);
  // Entering the ranking drops an earlier filter and starts with all countries.
  tasks ? rank_.exit() : rank_.enter();
  if (tasks) load();
}

void GoldShop::load() {
  tasks_.load(*this, [this] { list(); });
}

void GoldShop::list() {
  showTitle();
  checkRedPoint();
  ui.bkgPanel.countryTask_Panel.collect_ListView->clear();
  // Goes with the clearing of the rows, because addPage continues from listed_.
  listed_ = 0;
  addPage();
}

void GoldShop::addPage() {
  constexpr size_t kPage = 10;
  const auto& panel = ui.bkgPanel.countryTask_Panel;
  // 23 tasks come as 10, 10 and 3 rows. The button for more follows the rows only while some are
  // left, so exactly 10 tasks get none.
  for (const size_t end = std::min(listed_ + kPage, tasks_.list.size()); listed_ < end; listed_++) {
    const auto& task = tasks_.list[listed_];
    const auto row = panel.collect_ListView->append(panel.collect_ListView_cell);
    const bool choice = task.row.num("num") == 1;
    row.logo_bkg.logo->setPicture(resHelper->getgoldMissionIcon(task.row.num("itemShopType")));
    // Where num is 1 the player chooses later, so itemId itself is shown as a single piece.
    // Otherwise awardsOf looks up what the id stands for.
    showAward(row.award, task.caption(), choice ? Awards{{task.row.num("itemId"), 1}} : awardsOf(task.row.num("itemId")), task.state());
    row.award.num->setVisible(true);
    row.award.num->setText(std::to_string(task.curNum) + "/" + std::to_string(task.row.num("num1")));
    // The handler keeps its own copy of the task, since sorting moves the entries of the list.
    row.award.get_btn->onClick([this, button = row.award.get_btn, task] { take(*button, task); });
  }
  if (listed_ == tasks_.list.size()) return;
  const auto more = panel.collect_ListView->append(panel.ListViewcell_2);
  more.btn->onClick([this, more] {
    // The button goes first, so that the new rows follow directly on the old ones.
    more->remove();
    addPage();
  });
}

void GoldShop::take(Button& button, const GoldTasks::Task& task) {
  const auto taken = [this] { list(); };
  if (task.row.num("num") != 1) return tasks_.take(*this, button, task.id(), {}, taken);
  putOver(
      this, ::make<SelectGainAwardLayer>(task.row.num("itemId"), [this, id = task.id(), taken](SelectGainAwardLayer& window, Button& get, const Value& chosen) {
    // The request is sent from the selection window, which closes only when the reply has come.
    tasks_.take(window, get, id, chosen, [&window, taken] {
      taken();
      window.remove();
    });
  }));
}

/// The time that is left, or when the contest opens: two hours a day, by the game's own clock. The hour in which it ended still counts.
void GoldShop::showTitle(bool ended) {
  const auto& title = ui.bkgPanel.countryTask_Panel.titlePanel;
  const bool runs = Tools->getDuringTime(tasks_.endTime) > 0;
  // list calls this after every load, so a countdown from an earlier call may still be running.
  stopCountDown(*title.info);
  title.info->setVisible(runs);
  title.title->setText("距竞赛结束");
  if (runs) return countDown(*title.info, tasks_.endTime, [this] { showTitle(true); });
  const auto hours = [](ColumnName column) { return TextTools::split(gold::getGoldMineConfig().text(column), "-"); };
  // Both columns must read like "12-13": without a second part, or with one that is no number, the
  // code below throws.
  const auto first = hours("firstBeginTime"), second = hours("secondBeginTime");
  const auto when = [ended](const auto& hours) {
    // For "12-13" this is 12点--13点 once a contest has ended under the player's eyes, and 12:00 —
    // 12:59 otherwise.
    return ended ? "每天" + hours[0] + "点--" + hours[1] + "点开启" : "每天" + hours[0] + ":00 — " + hours[0] + ":59开启";
  };
  // With "20-21" the limit is hour 21, so at 21:05 the title already speaks of tomorrow. Right
  // after the end the limit is 22, and both times of today are still shown.
  const bool today = GameTime().hour < std::stoi(second.at(1)) + ended;
  title.title->setText(today ? when(first) + "　" + when(second) : "明日" + first[0] + "点开启");
}

void GoldShop::checkRedPoint() {
  const bool waits = tasks_.ready() > 0;
  ui.bkgPanel.tagPanel.task_btn.red_point->setVisible(waits);
  // The notification is cleared only when no award is left to take.
  if (!waits) Logic->clearNotifyEventFlag("GoldShopEvent");
}

void GoldShop::OnBtnClick(Button& sender) {
  const auto& tags = ui.bkgPanel.tagPanel;
  if (ui.bkgPanel.back_btn == &sender) remove();
  else if (tags.task_btn == &sender || tags.rank_btn == &sender) changeTag(tags.task_btn == &sender);
  else if (!onTasks_) rank_.onClick(sender);
}
}  // namespace qel::ui
