#pragma once
#include "game/Ui/MainCity/Missions/Missions.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Mission/Task_Layer.h"

namespace qel::ui {
/// The missions in two sections: goals and rewards, the claim of a completed one, and the way to where an open one is done.
class MissionLayer : public Screen<HideMainUIPopWnd, config::ui::Mission::Task_Layer> {
 public:
  MissionLayer();
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  /// Lists them anew and selects the one at that place, or the next one before it.
  void refreshTagView(size_t selected = 0);
  void selectItem(size_t index);
  void refershRightPanel(const Mission& mission);
  void claim();

  using Cell = decltype(ui.bkgPanel.tagPanel.ListViewcell2);
  struct Entry {
    Mission mission;
    Cell cell;
  };
  std::vector<Entry> entries_;
  size_t selected_ = 0;
  bool GainMission_ = false;  // a claimed one is on its way out
};
}  // namespace qel::ui
