#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/daily/Daily_activities.h"

namespace qel::ui {
/// What goes on each day of the week, and the way to what goes on today.
class CDailyActivity : public Screen<HideMainUIPopWnd, config::ui::daily::Daily_activities> {
 public:
  CDailyActivity();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  struct Entry {
    int64_t type;  // its row in the table
    Value times = {};  // of one that the server has announced
  };
  void DoData(const Value& body);
  void refreshAct(int weekday);
  void showEntry(const Entry& entry, bool today);
  void refreshTodayBtn();
  bool calls(const Entry& entry) const;
  std::string keyOf(int64_t type) const;

  std::vector<Entry> days_[7];  // Monday first
  int today_ = 0;               // a place in it
};
}  // namespace qel::ui
