/*
 * Shows the country war on two tabs, with three parts of which one is visible at a time.
 * handleEvent() picks that part from the tab and the period of the war and has it load its data;
 * opening the window, a change of tab and the events about bids and sign-ups lead there. Leaving
 * is reported to the server.
 */
#include "game/Ui/SignUp/CGvGShortCut.h"

#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("GvGShortCut", plain<CGvGShortCut>); });

// Only "HLG" from the opening button starts at the pass; any other value starts at the wars for
// cities. Each part gets a callback that makes the panel visible.
CGvGShortCut::CGvGShortCut(const Value& fromBtn)
    : pass_(fromBtn.text() == "HLG"), HLG_(*this, ui.bkgPanel.HLG_Panel, [this] { ui.bkgPanel->setVisible(true); }),
      list_(*this, ui.bkgPanel.WW_OnAir_Panel, {}, [this] { ui.bkgPanel->setVisible(true); }),
      preview_(*this, ui.bkgPanel.WW_preview_Panel, [this] { ui.bkgPanel->setVisible(true); }) {
  registerCmd("WarShortcutEvent", [this] { handleEvent(); });
  listen("GuildApplyRes", [this](const Value& bid) {
    const auto city = WorldMapData->citys.get(bid["cityId"].num());
    // Written only if the map has the city and its food was given before; the reload below follows
    // in either case.
    if (city && city->food.given()) city->food = bid["remainFood"].num();
    handleEvent();
  });
  listen("CancelBaoMingSuccess", [this] {
    CSystemTips::create("取消报名成功！");
    handleEvent();
  });
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == "ExitWarApplayEvent") handleEvent();  // an official has sent him away
  });
}

void CGvGShortCut::enter() { handleEvent(); }
void CGvGShortCut::exit() { sendProtocol("ExitCountryWarShortcut"); }

/// Loads what the chosen tab names, by the period of the war.
void CGvGShortCut::handleEvent() {
  const int64_t period = Logic->getGVGPeriod();
  // These three periods show the list of wars, any other the preview. On the tab of the pass both
  // stay hidden, whatever the period.
  const bool wars = !pass_ && (period == signup::SignUp || period == signup::Battle || period == signup::Rewards);
  auto& panel = ui.bkgPanel;
  panel.right_btn_Panel.HLG_btn->setHighlighted(pass_);
  panel.right_btn_Panel.WW_btn->setHighlighted(!pass_);
  panel.right_btn_Panel.help_btn->setVisible(!pass_);
  panel.HLG_Panel->setVisible(pass_);
  panel.WW_OnAir_Panel->setVisible(wars);
  panel.WW_preview_Panel->setVisible(!pass_ && !wars);
  pass_ ? HLG_.GetRealTimeWar() : wars ? list_.GetCountryWarList() : preview_.GetCountryWarInfo();
}

void CGvGShortCut::OnBtnClick(Button& sender) {
  const auto& tabs = ui.bkgPanel.right_btn_Panel;
  if (const bool toPass = tabs.HLG_btn == &sender; toPass || tabs.WW_btn == &sender) {
    // exchange() stores the new tab and yields the old one, so a press on the open tab loads
    // nothing.
    if (std::exchange(pass_, toPass) != toPass) handleEvent();
  } else if (tabs.help_btn == &sender) {
    add(::make<CHelp>("rule_warlive"), Level::Window);
  } else if (ui.bkgPanel.close_btn == &sender) {
    remove();
  }
}
}  // namespace qel::ui
