/*
 * Shows the activities of seven days, with today on the first tab. DoData() merges what the server
 * announces with the standing entries of the table into days_, whose places run from Monday as 0,
 * and refreshAct() turns a tab into such a place. Opening an activity stores today's date under a
 * key of player and type. Red points compare that date with the current one, so they come back on
 * a new day.
 */
#include "game/Ui/Activities/CDailyActivity.h"

#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/TimeTexts.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("DailyActivity", plain<CDailyActivity>); });

namespace {
constexpr const char* kDays[] = {"周 一", "周 二", "周 三", "周 四", "周 五", "周 六", "周 日"};
constexpr int64_t kInstances = 1000;  // stands first on each day
enum { Announced = 1, Standing };

Row rowOf(int64_t type) { return Tools->takeConfig("config/Data/main/operationactivities", type); }
/// The player has been there today.
std::string visited() { return GameTime().date(); }
}  // namespace

CDailyActivity::CDailyActivity() {
  // The city asks again at midnight
  registerCmd("GetExtraActivityViewRes", [this](const CSockMessage& reply) { DoData(reply.body); });
}

void CDailyActivity::enter() { sendProtocol("GetExtraActivityView"); }

void CDailyActivity::DoData(const Value& body) {
  today_ = GameTime().weekday - 1;
  for (int day = 0; day < 7; day++) {
    auto& entries = days_[day];
    entries.clear();
    // An announced activity goes to the weekday on which it starts. Entries without an id, or of a
    // type that the table doesn't know, are left out.
    for (auto& entry : body["actList"].items())
      if (entry.has("actId") && GameTime(entry["startDttm"].num()).weekday - 1 == day && rowOf(entry["actType"].num()))
        entries.push_back({entry["actType"].num(), entry});
    for (Row row : Tools->takeConfig("config/Data/main/operationactivities")) {
      // One number for each weekday, above 0 if the activity stands on that day; days beyond the
      // end of a shorter list have none.
      const auto times = row.ids("time");
      if (row.num("type") == Standing && row.num("id") != kInstances && size_t(day) < times.size() && times[size_t(day)] > 0)
        entries.push_back({row.num("id")});
    }
    // Stable, so entries of one type keep the order in which they were added.
    std::stable_sort(entries.begin(), entries.end(), [](auto& a, auto& b) { return a.type < b.type; });
    // Put in after the sort, which would otherwise place it by its number. The loop above skips
    // it, so it isn't listed twice.
    entries.insert(entries.begin(), {kInstances});
  }
  // If today is Wednesday, place 2, the tab with i = 5 shows (2 + 5) % 7 = 0, Monday.
  for (int i = 0; i < 7; i++) ui.bkgPanel.tagPanel.tab(i + 1).title->setText(i ? kDays[(today_ + i) % 7] : "今 日");
  ui.bkgPanel.tagPanel->setVisible(true);
  refreshAct(0);
  refreshTodayBtn();
}

/// Shows the day after so many from today.
void CDailyActivity::refreshAct(int tab) {
  for (int i = 0; i < 7; i++) ui.bkgPanel.tagPanel.tab(i + 1)->setHighlighted(i == tab);
  auto& list = *ui.bkgPanel.activityPanel.activityListView;
  list.clear();
  for (auto& entry : days_[(today_ + tab) % 7]) showEntry(entry, tab == 0);
}

void CDailyActivity::showEntry(const Entry& entry, bool today) {
  auto& panel = ui.bkgPanel.activityPanel;
  const auto cell = panel.activityListView->append(panel.activityListViewcell);
  const Row row = rowOf(entry.type);
  cell.pic->setPicture(row.text("pic") + ".png");
  // Standing entries were added without times, so their panel is hidden.
  cell.timePanel->setVisible(!entry.times.isNothing());
  cell.timePanel.begin->setText(TimeTexts::toDateStringMs2(entry.times["startDttm"]));
  cell.timePanel.end_time->setText("-" + TimeTexts::toDateHMString(double(entry.times["endDttm"].num() / 1000)));
  cell.goto_btn->setVisible(row.num("available"));
  // On other days the button can be seen but not pressed.
  cell.goto_btn->setEnabled(today);
  cell.goto_btn.way->setVisible(today);
  cell.goto_btn.redPoint->setVisible(today && calls(entry));
  // Type and red point are captured by themselves, because the entries are rebuilt whenever a new
  // answer comes.
  cell.goto_btn->onClick([this, type = entry.type, point = Ref<Node>(cell.goto_btn.redPoint)] {
    point->setVisible(false);
    // Must be stored before refreshTodayBtn(), which reads it through calls().
    storage().set(keyOf(type), visited());
    refreshTodayBtn();
    goToActivity(type, this);
  });
}

// The user id keeps players who share a device apart.
std::string CDailyActivity::keyOf(int64_t type) const { return std::to_string(KingData->BaseInfoData->userId) + "_DailyActClickToday_" + std::to_string(type); }

/// Whether an entry of today has a red point: it is announced, or stands first, and the player hasn't been there today.
bool CDailyActivity::calls(const Entry& entry) const {
  const Row row = rowOf(entry.type);
  return row.num("available") && (row.num("type") == Announced || entry.type == kInstances) && storage().text(keyOf(entry.type)) != visited();
}

void CDailyActivity::refreshTodayBtn() {
  // Looks at today's entries whichever tab is open.
  const auto& entries = days_[today_];
  const bool waits = std::any_of(entries.begin(), entries.end(), [this](auto& entry) { return calls(entry); });
  ui.bkgPanel.tagPanel.tab(1).redpoint->setVisible(waits);
  // While something still waits, neither the mark for the whole day is stored nor the event sent.
  if (waits) return;
  storage().set(std::to_string(KingData->BaseInfoData->userId) + "_DailyActAllClickToday", GameTime().date());
  eventManager->sendEvent("DailyActBtnRedInVisible");
}

void CDailyActivity::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.close_btn == &sender) return remove();
  for (int i = 0; i < 7; i++)
    if (ui.bkgPanel.tagPanel.tab(i + 1) == &sender) return refreshAct(i);
}
}  // namespace qel::ui
