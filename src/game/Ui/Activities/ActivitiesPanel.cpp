#include "game/Ui/Activities/ActivitiesPanel.h"

#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Jumps.h"

namespace qel::ui {
/// Who has looked isn't called again in these hours.
void ActivitiesPanel::enter() {
  const auto calls = Logic->ActiviEntryStatus;
  if (calls == 1 || calls == 2) Logic->IsCheckGoldMine = true;
  if (calls == 1 || calls == 3) Logic->IsCheckWar = true;
}

void ActivitiesPanel::exit() {
  Logic->ActiviEntryStatus = 0;
  tellActivities();
}

void ActivitiesPanel::OnBtnClick(Button& sender) {
  constexpr int kWar = 4, kMine = 1001;  // activities of the calendar
  goToActivity(ui.activity1.goto_btn == &sender ? kWar : kMine, &window_);
}
}  // namespace qel::ui
