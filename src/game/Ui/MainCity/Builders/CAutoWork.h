#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainBuilding_autowork_Layer.h"

namespace qel::ui {
/// Chooses the buildings that the server upgrades by itself. The choice can be changed, never emptied.
class CAutoWork : public Screen<PopWndTouchRemove, config::layers::MainBuilding_autowork_Layer> {
 public:
  /// While the guide runs, the hall that opened it closes with it.
  explicit CAutoWork(Layer& hall);
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

  void selectAll(bool on = true);
  void disSelectAll() { selectAll(false); }
  /// Ticks the box exactly when all are selected.
  void refreshSelect();

 private:
  using Cell = decltype(ui.infoPanel.buildingListPanel.buildingListViewcell1);
  void btnAutoWork();
  Layer& hall_;
  std::vector<std::pair<int64_t, Cell>> cells_;  // by `casBuiId`
};
}  // namespace qel::ui
