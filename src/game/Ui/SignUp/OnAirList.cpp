/*
 * Puts a `WarList` into a window of its own. Entering asks for the list, each answer runs
 * `showPeriod`, and the event "WarShortcutEvent" asks anew. Leaving tells the server. The two
 * lower buttons work on one fixed city, beside the list.
 */
#include "game/Ui/SignUp/OnAirList.h"

#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui::onAir {
namespace {
constexpr int64_t kFirstCity = 1;
}

CGvGShortCut::CGvGShortCut()
    : list_(*this, ui.bkgPanel.WW_OnAir_Panel, {.countries = 5, .attack = "formation_flag_red.png", .defence = "formation_flag_blue.png", .showsTip = true},
            [this] { showPeriod(); }) {
  ui.bkgPanel.WW_OnAir_Panel->setVisible(true);
  for (auto& tab : {Ref<Button>(ui.bkgPanel.right_btn_Panel.WW_btn), Ref<Button>(ui.bkgPanel.right_btn_Panel.HLG_btn)}) tab->setVisible(false);
  const auto& buttons = ui.bkgPanel.WW_OnAir_Panel.down_Panel;
  for (auto& button : {Ref<Button>(buttons.Button_1), Ref<Button>(buttons.Button_2)}) button->setVisible(true);
  registerCmd("WarShortcutEvent", [this] { list_.GetCountryWarList(); });
}

// Runs after each answer, since the title depends on the period that the list has just learnt.
void CGvGShortCut::showPeriod() {
  ui.bkgPanel->setVisible(true);
  ui.bkgPanel.titlePanel.title->setText(list_.currPeriod() == signup::SignUp ? "国战报名" : "战场实况");
}

// Button_2 enters the battle of city 1 and Button_1 signs up as its attacker. That goes straight
// to `sendSignUp`, so the player isn't asked first as he is from a row of the list.
void CGvGShortCut::OnBtnClick(Button& sender) {
  const auto& buttons = ui.bkgPanel.WW_OnAir_Panel.down_Panel;
  if (ui.bkgPanel.close_btn == &sender) remove();
  else if (ui.bkgPanel.right_btn_Panel.help_btn == &sender) add(::make<CHelp>("rule_warlive"), Level::Window);
  else if (buttons.Button_2 == &sender) Logic->enterGVGBattle(kFirstCity);
  else if (buttons.Button_1 == &sender)
    sendSignUp(*this, sender, {{"cityId", kFirstCity}, {"group", signup::kAttack}},
               [this](int64_t cityId) { CSystemTips::create("成功报名" + warCityName(cityId) + "战场，" + battleHour(list_.periodEnd())); });
}
}  // namespace qel::ui::onAir
