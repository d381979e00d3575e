#pragma once
#include <string_view>

#include "engine/Value.h"

namespace qel::ui {
class CMainCityUI;

/// What calls the player from the head-up display: red points on its entries and its header bar, and the alarms of country war and
/// gold mine.
class HudAlarms {
 public:
  explicit HudAlarms(CMainCityUI& hud);
  void enter();
  /// Evaluated anew when the server tells of activities or presents, and after a visit to them.
  void checkActiveRedPoint();
  void checkCashRedPoint();
  /// The red points of the menu that the header bar has now.
  void refreshHeaderBar();
  /// What the gold-mine news are told: the mine that was attacked, else "main". The alarm is over with that.
  Value takeGoldWarning();

 private:
  void onNotify(std::string_view type);
  void onGoldAlarm(int64_t goldMineId);
  /// The war's buttons follow its notice; young kings don't see them.
  void changeOnAirBtnVisible();
  void refreshWWGold();
  void showCalendarPoint();
  void showDailyChest(bool waits);
  void beginDay();

  CMainCityUI& hud_;
  int64_t atkCountryGoldId_ = 0;
};
}  // namespace qel::ui
