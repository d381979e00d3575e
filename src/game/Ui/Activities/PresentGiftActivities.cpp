#include "game/Ui/Activities/PresentGiftActivities.h"

#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("PresentGiftActivities", plain<PresentGiftActivities>); });

std::vector<ActivityTab>& PresentGiftActivities::tabs() {
  static std::vector<ActivityTab> all;
  return all;
}

void PresentGiftActivities::notYetUsed() { CSystemTips::create("暂未开放,敬请期待"); }

/// Which presents there are, their views tell: the tabs wait for all three, refused or not.
PresentGiftActivities::PresentGiftActivities() : ActivityWindow("元宝大赠送") {
  const auto open = std::make_shared<int>(3);
  const auto told = [this, open] {
    if (--*open == 0) showTabs(tabs());
  };
  listen("NET_MSG_TIMEOUT", [this, open] {
    if (std::exchange(*open, 0) > 0) showTabs(tabs());
  });
  for (const int type : {1, 2, 3}) sendProtocol("GetCashPresentView", {{"presentType", type}}, MessageHandler(told, told));
}
}  // namespace qel::ui
