/*
 * Lists what a sweep brought, run by run, and closes on its button. When it is cleaned up, it has
 * the stage window that opened it ask for the stages again.
 */
#include "game/Ui/MainCity/Risk/CSweepGift.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"

namespace qel::ui::risk {
CSweepGift::CSweepGift(CNodeInfo& opener, const Row& stage, const Value& reply) : Screen([](auto& screen) { screen.setTouchRemove(false); }), opener_(&opener) {
  auto& panel = ui.infoPanel;
  panel.titlePanel.title->setText(stage.text("name"));
  int number = 0;
  // Each run in rwd gets a row of its own, numbered from 1 because the counter is raised before it
  // is used. Its entId and num pairs are gathered as awards for the row's five buttons.
  for (auto& run : reply["rwd"].items()) {
    const auto row = panel.gift_ItemListView->append(panel.gift_ItemListViewcell);
    row.title->setText("第" + std::to_string(++number) + "次");
    row.EXPgiftPanel.kingEXP->setText("+" + std::to_string(run["usrExp"].num()));
    Awards items;
    for (auto& item : run["items"].items()) items.push_back({item["entId"].num(), item["num"].num()});
    showThings({row.btn1, row.btn2, row.btn3, row.btn4, row.btn5}, items);
  }
  tellsGains(*this);
}

/// The king's new level lies over it.
void CSweepGift::enter() { tellKingsRise(); }

void CSweepGift::OnBtnClick(Button& sender) {
  if (ui.infoPanel.btn == &sender) remove();
}

/// However it is closed, the stage has fewer attempts now.
void CSweepGift::onCleanup() {
  if (opener_) opener_->GetGuanQiaView();
}
}  // namespace qel::ui::risk
