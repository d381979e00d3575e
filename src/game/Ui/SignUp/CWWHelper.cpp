/*
 * Shows the two sides of a war and turns a click on one of them into a sign-up sent from here or
 * into a call of the opener's `go`, with a yes/no question before it if the opener wants one. On
 * both ways the window is removed before the opener is called.
 */
#include "game/Ui/SignUp/CWWHelper.h"

#include "engine/Format.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/SignUp/WarSide.h"

namespace qel::ui {
CWWHelper::CWWHelper(const signup::War& war, Then then) : cityId_(war.cityId), then_(std::move(then)) {
  const bool countries = cityId_ == signup::kPass;  // no guilds there
  for (auto* panel : {&ui.bkgPanel.attackPanel, &ui.bkgPanel.defencePanel}) {
    const auto& side = war.side(panel == &ui.bkgPanel.attackPanel ? signup::kAttack : signup::kDefence);
    showSide(*panel, side);
    (*panel)->setVisible(side.there);
    panel->union_->setVisible(!countries);
  }
}

void CWWHelper::OnBtnClick(Button& sender) { DoUserApply(sender, ui.bkgPanel.attack_btn == &sender ? signup::kAttack : signup::kDefence); }

// An opener that gives `go` takes over the choice, and `signedUp` isn't called then.
void CWWHelper::DoUserApply(Button& button, int group) {
  const auto go = [this, group] {
    // Copied out first, so that the call doesn't reach into this window after `remove()`.
    const auto next = then_.go;
    remove();
    next(group);
  };
  if (!then_.go)
    return askToSignUp(*this, button, cityId_, group, [this](int64_t cityId) {
      CSystemTips::create("报名成功," + battleHour(then_.signUpEnd) + "！");
      const auto next = then_.signedUp;
      remove();
      next(cityId);
    });
  if (!then_.asks) return go();
  CConfirmDialog::create({.text = fill("是否加入%s争夺战？", {warCityName(cityId_)}), .callback = [go](bool yes) {
    if (yes) go();
  }, .parent = this});
}
}  // namespace qel::ui
