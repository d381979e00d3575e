#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WorldWar_select_Army_Layer.h"

namespace qel::ui {
/// The player picks his troop for a war, which signs him up; if it runs already, he is in it at once.
class CSelectArmy : public Screen<PopWnd, config::ui::worldMap::WorldWar_select_Army_Layer> {
 public:
  /// `beApply` tells that the battle is still to come; `done` is called once he has signed up.
  CSelectArmy(int64_t cityId, int group, bool beApply, std::function<void(int64_t cityId)> done);
  void OnBtnClick(Button& sender) override;

 private:
  void refreshSelectStatus();

  const int64_t cityId_;
  const int group_;
  const bool beApply_;
  const std::function<void(int64_t)> done_;
  int selectType_ = 1;
};
}  // namespace qel::ui
