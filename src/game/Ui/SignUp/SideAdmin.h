#pragma once
#include "game/Ui/SignUp/AssistSwitches.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_fortressAdmin_Layer.h"

namespace qel::ui::sideAdmin {
/// The player's place on his side of a war with its switches, as the member list has them beside the list.
class CAddArmy : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_fortressAdmin_Layer> {
 public:
  explicit CAddArmy(int64_t cityId);
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void getData();

  const int64_t cityId_;
  AssistSwitches switches_;
  Value own_;  // his row of "ReadyWar"
};
}  // namespace qel::ui::sideAdmin
