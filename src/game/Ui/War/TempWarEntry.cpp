/*
 * Leads from a small popup either straight into gold mine 1 or, for any other button, on to a
 * CityWarList.
 */
#include "game/Ui/War/TempWarEntry.h"

#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/War/CityWarList.h"

namespace qel::ui {
static const AtStart built([] { addScreen("TempWarEntry", plain<TempWarEntry>); });

void TempWarEntry::OnBtnClick(Button& sender) {
  if (ui.infoPanel.goldPanel.btn == &sender) Logic->enterGoldWar({{"goldMineId", 1}});
  else parent()->add(make<CityWarList>(), z());
  remove();
}
}  // namespace qel::ui
