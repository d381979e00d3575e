#pragma once
#include "game/Ui/War/CombatResults.h"
#include "layouts/ui/GodEquip/godEquip_fighting_result_Layer.h"

namespace qel::ui {
/// The window after a fight for god equipment: up to three of the things it brought.
class CCombatResultGodEquip : public Screen<PopWnd, config::ui::GodEquip::godEquip_fighting_result_Layer> {
 public:
  explicit CCombatResultGodEquip(const EndedCombat& ended);
  void OnBtnClick(Button& sender) override;
  void enter() override;
  void exit() override;

 private:
  const EndedCombat ended_;
};
}  // namespace qel::ui
