#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_admin_CaptainOperation_Layer.h"

namespace qel::ui {
/// Moves a member of a war's side to another troop; an official can also send others away.
class CAdminCaptainOperate : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_admin_CaptainOperation_Layer> {
 public:
  /// `userInfo` is his row of "ReadyWar".
  CAdminCaptainOperate(int64_t cityId, const Value& userInfo);
  void OnBtnClick(Button& sender) override;

 private:
  void UserTrans(int troopType);
  void UserKick();
  bool isHimself() const;
  std::vector<Ref<Button>> buttons() const;

  const int64_t cityId_;
  const Value userInfo_;
  std::vector<int> showTroopTypes_;  // those he doesn't belong to
};
}  // namespace qel::ui
