#pragma once
#include "game/Ui/MainCity/Gov/ArmyPanel.h"
#include "game/Ui/MainCity/Gov/EquipPanel.h"

namespace qel::ui {
/// The grand commandant gives the country's armies and siege engines to guilds.
class CCaptainAdm : public Screen<PopWndTouchRemove, config::ui::gov::govPost_Army_AdminLayer> {
 public:
  CCaptainAdm();
  void OnBtnClick(Button& sender) override;

 private:
  void choose(bool equip);
  /// Asks for the country's armies; what the commandant hasn't sent yet stays unless `anew`.
  void ask(bool anew);
  void refresh();
  ArmyPanel armies_;
  EquipPanel engines_;
};
}  // namespace qel::ui
