#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/activities_firstSeven.h"

namespace qel::ui {
/// The tasks of a new player's first seven days, with an award each: four pages a day.
class sevenDayGuideActivities : public Screen<HideMainUIPopWnd, config::layers::activities_firstSeven> {
 public:
  sevenDayGuideActivities();
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  struct Task {
    Row config;
    AwardState state;
    int64_t day() const { return config.num("dayCount"); }
    int64_t page() const { return config.num("checkType") / 100; }
  };
  void takeView(const Value& view);
  void chooseDay(int64_t day);
  void choosePage(int64_t page);
  void refreshPanel();
  void updateItem(const config::parts::awardRow& row, const Task& task);
  void showRedPoints();
  void GainAward(Button& button, Task& task);
  bool waits(int64_t day, int64_t page = 0) const;

  std::vector<Task> tasks_;
  std::vector<Task*> shown_;  // by row
  Rows<decltype(config::layers::activities_firstSeven::bkgPanel_t::tagPanel_t::tagListView_cell)> days_;
  Rows<config::parts::awardRow> rows_;
  int64_t curDay_ = 0, day_ = 0, page_ = 1;  // the view has come once there is a current day
};
}  // namespace qel::ui
