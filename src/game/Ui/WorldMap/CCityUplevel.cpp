/*
 * Shows what the next level of a city costs and lets the player start it. It reads the record
 * through CCityBuilding::city() without asking for it, and paints again once LvCountryCity is
 * answered.
 */
#include "game/Ui/WorldMap/CCityUplevel.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/WorldMap/CCityBuilding.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
CCityUplevel::CCityUplevel(int64_t cityId) : cityId_(cityId) { refresh(); }

void CCityUplevel::refresh() {
  const auto state = CCityBuilding::city(cityId_);
  if (!state) return;
  // The key takes the present level, not the next: type 2 at level 3 looks up "2_3".
  const Row next = Tools->takeConfig("config/Data/battle/CityLv", std::to_string(world::city(cityId_).num("type")) + "_" + std::to_string(state->cityLv));
  auto& info = ui.infoPanel;
  info.EXPbar.grade->setText(std::to_string(state->buildGrade) + "/" + std::to_string(state->maxBuildGrade));
  info.EXPbar.LoadingBar->setPercent(percentOf(double(state->buildGrade), double(state->maxBuildGrade)));
  const bool enough = state->ore >= next.num("needOre");
  info.orePanel.num->setText(next["needOre"].toText());
  info.orePanel.enough_frame->setVisible(enough);
  info.timePanel.num->setText(timeLeft::hms(next.real("costTime")));
  // Needs a row in the table, enough ore, the development grade and no upgrade already running.
  // The grade is held against the table's maxBuildGrade, while the bar above uses the record's.
  info.up_btn->setEnabled(next && enough && state->buildGrade >= next.num("maxBuildGrade") && !state->endTime.given());
}

void CCityUplevel::OnBtnClick(Button& sender) {
  if (ui.infoPanel.up_btn == &sender) pay(sender, "LvCountryCity", {{"cityId", cityId_}}, [this] { refresh(); });
}
}  // namespace qel::ui
