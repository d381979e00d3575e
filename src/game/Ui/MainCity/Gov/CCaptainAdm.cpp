/*
 * Runs a window with two tabs whose heads share the answer to "GetArmyView". The two panels hold
 * what the player is giving out, while the code here switches between them, fills their heads from
 * GovData and passes each OK button to its panel.
 */
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"

#include "game/Data/CModelData.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
CCaptainAdm::CCaptainAdm() : armies_(*this, ui.bkgPanel.ArmyPanel), engines_(*this, ui.bkgPanel.EquipPanel) {
  registerCmd("ChangeCountryArmyRes", [this] { refresh(); });
  registerCmd("ChangeCountryQiXieRes", [this] { ask(false); });
  choose(false);
  armies_.load();  // what is known from before, until the answer comes
  refresh();
  ask(true);
}

void CCaptainAdm::choose(bool equip) {
  chooseTab(std::array<Ref<Button>, 2>{ui.bkgPanel.lefttagPanel.btn_Army, ui.bkgPanel.lefttagPanel.btn_Equip}, equip);
  ui.bkgPanel.ArmyPanel->setVisible(!equip);
  ui.bkgPanel.EquipPanel->setVisible(equip);
}

void CCaptainAdm::ask(bool anew) {
  sendProtocol("GetArmyView", {}, [this, anew] {
    // Loading replaces the contents of the army panel, so only the ask at opening does it. Later
    // answers update the heads alone.
    if (anew) armies_.load();
    refresh();
  });
}

/// The heads of both tabs.
void CCaptainAdm::refresh() {
  const auto& view = *ModelData->GovData;
  auto& army = ui.bkgPanel.ArmyPanel.titlebkg;
  auto& equip = ui.bkgPanel.EquipPanel.titlebkg;
  army.power->setText(std::to_string(view.power));
  army.hp->setText(std::to_string(view.hp));
  equip.num->setText(std::to_string(view.qiXieNum));
  // Both timers ask with false: one that runs out while the player is still dividing armies must
  // not undo his choice.
  showCountDown(*army.CD, view.entTime, [this] { ask(false); });
  showCountDown(*equip.CD, view.qiXieEndTime, [this] { ask(false); });
}

void CCaptainAdm::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.lefttagPanel.btn_Army == &sender) choose(false);
  else if (ui.bkgPanel.lefttagPanel.btn_Equip == &sender) choose(true);
  else if (ui.bkgPanel.ArmyPanel.rightPanel.OK_btn == &sender) armies_.send(sender);
  else if (ui.bkgPanel.EquipPanel.OK_btn == &sender) engines_.send(sender);
}
}  // namespace qel::ui
