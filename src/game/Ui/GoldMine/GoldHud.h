#pragma once
#include <optional>

#include "game/Ui/GoldMine/GoldReports.h"
#include "game/Ui/GoldMine/GoldTaskPanel.h"

namespace qel::ui {
class CGoldMineLayer;

/// What lies over a mining area: its name and phase, the player's armies, gold and army orders, the contest between its countries, and
/// the ways to its windows.
class GoldHud {
 public:
  GoldHud(CGoldMineLayer& layer, config::ui::goldMine::Golden_UI_Layer& ui);
  /// Once, when the area is entered.
  void refreshOnce();
  /// Whenever the player's base or armies have changed.
  void refreshUI();
  /// Says what the contest has for him, last.
  void checkEntry() { tasks_.doGoldMissionData(); }
  void OnBtnClick(Button& sender);

 private:
  void refreshArmyPanel();
  void refreshPoints();
  void showPoints();
  void loadReports();
  void jumpToArmy(int64_t armyType);
  void askPhase();
  void onNotify(std::string_view type);
  void onChat(const Value& line);
  void showContest(const Value& gold);
  void showAll(bool on);

  CGoldMineLayer& layer_;
  config::ui::goldMine::Golden_UI_Layer& ui;
  const std::vector<config::parts::goldArmy> armies_;  // by type, from 1 on
  GoldReports reports_;
  std::optional<int64_t> guild_;  // whose reports these are
  GoldTaskPanel tasks_;
};
}  // namespace qel::ui
