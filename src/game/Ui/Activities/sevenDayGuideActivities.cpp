/*
 * Shows the tasks of seven days, each day split into four pages, and lets the player claim, buy or
 * go where a task is done. The server's view sets the state of all tasks from the config; choosing
 * a day leads to choosing a page, and that to refreshPanel(), which picks the tasks to show and
 * renews the red points. Row i on screen stands for shown_[i], and shown_ points into tasks_, so
 * it has to be rebuilt whenever tasks_ is filled anew.
 */
#include "game/Ui/Activities/sevenDayGuideActivities.h"

#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("sevenDayGuideActivities", plain<sevenDayGuideActivities>); });

namespace {
constexpr int64_t kDays = 7, kPages = 4;
constexpr const char* kPageNames[] = {"每日福利", "征战沙场", "武将养成", "君主之路"};
constexpr char kFirstRecharge[] = "当日首充";
bool isSale(const Row& task) { return task.text("des1") == "半价折扣"; }

/// What stands below a task's title: its goal, or what has to be paid.
std::string goalOf(const Row& task) {
  const int64_t num = task.num("checkNum");
  const std::string& title = task.text("des1");
  // A goal written in the config goes before all the rules below.
  if (!task.text("des2").empty()) return task.text("des2");
  // checkNum is the price to pay now, so 50 reads as 100 before and 50 now.
  if (isSale(task)) return "原价" + std::to_string(num * 2) + "元宝  现价" + std::to_string(num) + "元宝";
  if (title == "登录有礼") return "";
  // Here checkNum counts ingots, ten to the yuan: 60 reads as 6 yuan.
  if (title == kFirstRecharge && num) return "充值" + std::to_string(num / 10) + "元";
  return task["checkNum"].toText();
}
}  // namespace

sevenDayGuideActivities::sevenDayGuideActivities()
    : days_(ui.bkgPanel.tagPanel.tagListView, ui.bkgPanel.tagPanel.tagListView_cell),
      rows_(ui.bkgPanel.info_Panel.rewardPanel.rewardListView, ui.bkgPanel.info_Panel.rewardPanel.rewardListView_cell) {
  for (int page = 1; page <= kPages; page++) ui.bkgPanel.info_Panel.page_Panel.Btn_(page).title->setText(kPageNames[page - 1]);
  eachDay([this] { enter(); });
  registerCmd("VipEvent", [this] { enter(); });
}

void sevenDayGuideActivities::enter() {
  sendProtocol("GetSevenDayAwardView", {}, [this](const CSockMessage& reply) { takeView(reply.body); });
}

// Lowers the activity's status to 1 if no award is left to claim on any day. Before the first view
// curDay_ is 0 and tasks_ is empty, which would look the same as nothing waiting, so the status is
// then left alone.
void sevenDayGuideActivities::exit() {
  bool any = false;
  for (int64_t day = 1; day <= kDays; day++) any = any || waits(day);
  if (curDay_ && !any && Logic->sevenDayActivity != 0) Logic->sevenDayActivity = 1;  // at 0 all is over
  tellActivities();
}

void sevenDayGuideActivities::takeView(const Value& view) {
  const auto has = [](const Value& list, int64_t id) {
    const auto& ids = list.items();
    return std::any_of(ids.begin(), ids.end(), [&](auto& one) { return one.num() == id; });
  };
  tasks_.clear();
  // Taken goes before Ready. A sale stays NotYet even if the server lists it as available, so it
  // lights no red point; updateItem() still gives it a working button.
  for (Row row : Tools->takeConfig("config/Data/main/sevendayaward"))
    tasks_.push_back({row, has(view["haveGainList"], row.num("id"))                  ? AwardState::Taken
                           : has(view["canGainList"], row.num("id")) && !isSale(row) ? AwardState::Ready
                                                                                     : AwardState::NotYet});
  // At least 1, because 0 means that no view has come yet.
  curDay_ = std::max<int64_t>(1, view["curDay"].num());
  days_.fill(kDays, [&](auto& tab, size_t i) {
    const int64_t day = int64_t(i) + 1;
    tab.title->setText("第" + std::to_string(day) + "天");
    tab.info->setText(Tools->takeConfig("config/Data/main/sevendayawarddes", day).text("des"));
    tab.today_mark->setVisible(day == curDay_);
  });
  // Keeps the day the player was looking at, else takes the current one, and stays within the
  // seven. On first opening, current day 3 gives 3 and day 9 gives 7. The result isn't beyond
  // curDay_, so chooseDay() goes through and shown_ is rebuilt. The day tabs must be filled before
  // this, since chooseDay() marks one of them.
  chooseDay(std::min({day_ ? day_ : kDays, curDay_, kDays}));
}

void sevenDayGuideActivities::chooseDay(int64_t day) {
  if (day > curDay_) return void(CSystemTips::create("活动暂未开启！"));
  day_ = day;
  chooseTab(std::vector(days_.begin(), days_.end()), size_t(day) - 1);
  choosePage(page_);
}

void sevenDayGuideActivities::choosePage(int64_t page) {
  page_ = page;
  auto& pages = ui.bkgPanel.info_Panel.page_Panel;
  chooseTab(std::vector{pages.Btn_(1), pages.Btn_(2), pages.Btn_(3), pages.Btn_(4)}, size_t(page) - 1);
  refreshPanel();
  ui.bkgPanel.info_Panel.rewardPanel.rewardListView->jumpTo(0);
}

/// What can be claimed stands first; what was claimed is gone.
void sevenDayGuideActivities::refreshPanel() {
  shown_.clear();
  for (auto& task : tasks_)
    if (task.day() == day_ && task.page() == page_ && task.state != AwardState::Taken) shown_.push_back(&task);
  // States are compared the other way round, Ready (2) before NotYet (1), and ids upwards within a
  // state: Ready 9, then NotYet 4, then NotYet 6. Sales count as NotYet here.
  std::sort(shown_.begin(), shown_.end(), [](auto* a, auto* b) { return std::pair(b->state, a->config.num("id")) < std::pair(a->state, b->config.num("id")); });
  rows_.fill(shown_.size(), [&](auto& row, size_t i) { updateItem(row, *shown_[i]); });
  ui.bkgPanel.info_Panel.rewardPanel.none_tip->setVisible(shown_.empty());
  showRedPoints();
}

void sevenDayGuideActivities::updateItem(const config::parts::awardRow& row, const Task& task) {
  const bool sale = isSale(task.config), ready = sale || task.state == AwardState::Ready;
  // What no longer counts leads nowhere: all after the seven days, a recharge after its own day.
  const bool counts = curDay_ <= kDays && (task.config.text("des1") != kFirstRecharge || task.day() == curDay_);
  // A sale is passed as Ready to get the enabled button. A task that isn't reached and leads
  // nowhere gets the disabled one.
  showAward(row, task.config.text("des1"), awardsOf(task.config.num("dropEntId")), ready ? AwardState::Ready : task.state, counts && task.config.num("jumpID"));
  const std::string goal = goalOf(task.config);
  // Has to follow showAward(), which hides `num`.
  row.num->setVisible(!goal.empty());
  row.num->setText(goal);
  row.get_btn.title->setText(sale ? "购买" : ready ? "领取" : "未达成");
  setButtonGlow(*row.get_btn, ready);
}

bool sevenDayGuideActivities::waits(int64_t day, int64_t page) const {
  // Page 0 stands for all pages of the day.
  return std::any_of(
      tasks_.begin(), tasks_.end(), [=](auto& task) { return task.state == AwardState::Ready && task.day() == day && (!page || task.page() == page); });
}

void sevenDayGuideActivities::showRedPoints() {
  for (size_t i = 0; i < days_.size(); i++) days_[i].redPoint->setVisible(waits(int64_t(i) + 1));
  for (int page = 1; page <= kPages; page++) ui.bkgPanel.info_Panel.page_Panel.Btn_(page).redpoint->setVisible(waits(day_, page));
}

void sevenDayGuideActivities::GainAward(Button& button, Task& task) {
  // The handler keeps the id instead of the Task, because a new view may refill tasks_ before the
  // reply comes and the reference would then point at nothing. The search by id finds the task in
  // either case.
  pay(button, "GainSevenDayActivityAward", {{"id", task.config.num("id")}}, MessageHandler([this, id = task.config.num("id")] {
    for (auto& one : tasks_)
      if (one.config.num("id") == id) one.state = AwardState::Taken;
    refreshPanel();
  }, [this] { refreshPanel(); }));  // another page may use the row by now
}

void sevenDayGuideActivities::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.close_btn == &sender) return remove();
  // Until the view has come, closing is all that works.
  if (!curDay_) return;
  for (int page = 1; page <= kPages; page++)
    if (ui.bkgPanel.info_Panel.page_Panel.Btn_(page) == &sender) return choosePage(page);
  for (size_t i = 0; i < days_.size(); i++)
    if (days_[i] == &sender) return chooseDay(int64_t(i) + 1);
  // rows_ and shown_ are filled together in refreshPanel(), so one index serves both.
  for (size_t i = 0; i < rows_.size(); i++) {
    if (rows_[i].goto_btn == &sender) return void(goThere(shown_[i]->config.num("jumpID"), this));
    if (rows_[i].get_btn == &sender) return GainAward(sender, *shown_[i]);
  }
}
}  // namespace qel::ui
