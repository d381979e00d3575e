#pragma once
#include "game/Ui/GoldMine/GoldTasks.h"
#include "layouts/ui/goldMine/Golden_UI_Layer.h"

namespace qel::ui {
/// The next task of the collection contest on the head-up display, which slides in and out. In an area without a contest it only
/// leads to the daily ranking.
class GoldTaskPanel {
 public:
  using Panel = decltype(config::ui::goldMine::Golden_UI_Layer::bkgPanel_t::messagePanel_t::taskPanel);
  GoldTaskPanel(Layer& layer, const Panel& panel);

  /// Asks for the tasks and shows the panel, where there is something to do.
  void doGoldMissionData();
  void refreshTaskPanel();
  void OnBtnClick(Button& sender);

 private:
  void slide(bool in);
  void finished(const Value& body);
  void openShop();

  Layer& layer_;
  const Panel ui;
  GoldTasks tasks_;
  bool shown_ = true, sliding_ = false;
};
}  // namespace qel::ui
