#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Mission/Task_activity_Layer.h"

namespace qel::ui {
/// The tasks of the day. Each brings points as often as it counts, and the points open four chests.
class CActivityLayer : public Screen<HideMainUIPopWnd, config::ui::Mission::Task_activity_Layer> {
 public:
  CActivityLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  struct Task {
    Row config;
    int64_t num, missing;  // how often it was done, and the levels that are missing for it
    double done() const { return std::min(1.0, double(num) / double(std::max<int64_t>(1, config.num("maxNum")))); }
  };
  void showView(const Value& view);
  void showTask(const decltype(config::ui::Mission::Task_activity_Layer::bkgPanel_t::list_Panel_t::taskListViewcell)& row, const Task& task);
  void showChests(const Value& awards);
  void preview(int64_t chest);

  std::vector<config::parts::pointChest> chests_;
  std::vector<Task> tasks_;
  Rows<decltype(config::ui::Mission::Task_activity_Layer::bkgPanel_t::list_Panel_t::taskListViewcell)> rows_;
  std::vector<bool> ready_;  // by chest: it can be opened
};
}  // namespace qel::ui
