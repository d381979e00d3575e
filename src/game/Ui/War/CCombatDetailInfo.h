#pragma once
#include "game/Data/CCombatResData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/combat/combatDetailInfo.h"

namespace qel::ui {
/// What each hero did in a fight, a side at a time.
class CCombatDetailInfo : public Screen<PopWnd, config::ui::combat::combatDetailInfo> {
 public:
  explicit CCombatDetailInfo(std::shared_ptr<data::CCombatResData> data);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh(bool attackers);
  void addCell(const data::CCombatUnitData& unit);
  const std::shared_ptr<data::CCombatResData> data_;
};
}  // namespace qel::ui
