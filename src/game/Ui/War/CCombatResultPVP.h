#pragma once
#include "game/Ui/War/CombatResults.h"
#include "layouts/ui/combat/fighting_pvp_result_Layer.h"

namespace qel::ui {
/// The window after a fight between players: only who won.
class CCombatResultPVP : public Screen<PopWnd, config::ui::combat::fighting_pvp_result_Layer> {
 public:
  /// Where its back button leads.
  enum Way { Back, ToCountryWar, ToGoldMine };
  CCombatResultPVP(const EndedCombat& ended, Way way);
  void OnBtnClick(Button& sender) override;

 private:
  void clickBackBtn();
  const EndedCombat ended_;
  const Way way_;
};
}  // namespace qel::ui
