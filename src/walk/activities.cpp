/*
 * Enters a walk through the windows of activities into the list of areas while the program's
 * static objects are built. The stops depend on their order: each starts from what the last one
 * left open, and many first close that screen before they open their own. The first stop chooses
 * its tab in its condition rather than in its step, because the window has to be there before a
 * tab can be found. Pages without a tab are put into an open window by hand, and the oldest
 * screens are laid over the scene without it.
 */
#include "game/Ui/Activities/ActivitiesPanel.h"
#include "game/Ui/Activities/AwardPage.h"
#include "game/Ui/Activities/CActivityAwardView.h"
#include "game/Ui/Activities/LevelAwards.h"
#include "game/Ui/Activities/OldSevenDays.h"
#include "game/Ui/Activities/OldSignIn.h"
#include "game/Ui/Activities/OperatingActiveLayer.h"
#include "game/Ui/Activities/PageWindow.h"
#include "game/Ui/Activities/comm_gift_preview_Layer.h"
#include "game/Ui/Comm/CCountrySelectLayer.h"
#include "game/Ui/UiBase/Over.h"
#include "walk/ActivityTab.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
using qel::putOver;

/// The page has its rows.
static bool isFilled() {
  // Without a window the answer is false, not a failure, so a stop simply asks again in the next
  // frame.
  auto* window = shown<ActivityWindow>();
  // Pages name their list differently. The first name that is found decides, even if its list is
  // still empty; the names after it aren't tried then.
  for (const char* list : {"infoListView", "ListView", "dateListView"})
    if (auto* rows = window ? dynamic_cast<ListView*>(window->find(list)) : nullptr) return rows->count() > 0;
  return false;
}
/// Taps a node of the first row that has it.
static std::function<void()> tapsRow(const char* node) {
  // The result of the tap is dropped, so the stop counts as set out even if nothing took it. The
  // taps helper, in contrast, waits until the node is shown; use this one only where the rows are
  // already there.
  return [=] { tap<ActivityWindow>(node); };
}
/// Shows a page that has no tab in the window.
template <class Page, class... More> std::function<void()> without(More... more) {
  // The arguments are captured by value because the step runs long after the table of stops was
  // built.
  return [=] {
    // Needs an open window, which the stop "centre" provides before the first of these pages.
    auto* window = shown<ActivityWindow>();
    Node* place = window->find("pagePanel");
    // Only layers are taken out, so other nodes of the panel stay. If the old page stayed too,
    // isFilled could find its list instead of the new one's.
    for (Node* page : place->childList())
      if (dynamic_cast<qel::Layer*>(page)) page->remove();
    // The page is made with a reference to the window, so it must not outlive it.
    place->add(make<Page>(*window, more...));
  };
}
static void presents() {
  // The old window has to go first: shown gives the first one it meets, and isFilled could
  // otherwise be content with the rows of the page before.
  close<ActivityWindow>();
  onCity("PresentGiftActivities")();
}

// clang-format off
static const Area activities("activities", {
    {"rank-of-recharge", onCity("ChallengeActivities"), [] { return shown<ActivityWindow>() && chooseActivity("充值排名") && isFilled(); }},
    {"prize", tapsRow("box"), isShown<GiftList>},
    {"prizes", [] { close<GiftList>(); tap<ActivityWindow>("help_btn"); }, isShown<comm_gift_preview_Layer>},
    {"spent", [] { close<comm_gift_preview_Layer>(); tab("消费返利")(); }, isFilled},
    {"claimed", tapsRow("get_btn"), isFilled},
    {"recharged", tab("充值返利"), isFilled},
    {"spent-by-day", tab("每日消费"), isFilled},
    {"chest", taps<ActivityWindow>("box_close"), isShown<GiftList>},
    {"recharged-by-day", [] { close<GiftList>(); tab("每日充值")(); }, isFilled},
    {"choice", tab("累充选奖"), isFilled},
    {"rank-of-spending", tab("消费排行"), isFilled},
    {"rank-of-tower", tab("真武勇士"), isFilled},
    {"my-rank", taps<ActivityWindow>("myrank_btn"), isFilled},
    {"countries", taps<ActivityWindow>("select_btn"), isShown<CCountrySelectLayer>},
    {"cities", [] { close<CCountrySelectLayer>(); tab("城池易主")(); }, isFilled},
    {"sign-in", tab("每日签到"), isFilled},
    {"level-gifts", presents, isFilled},
    {"fund", tab("成长基金"), isFilled},
    {"fund-of-all", [] { Director::get().touches().tap(*shown<AwardPage>()->find("btn2")); }, isFilled},
    {"mine-presents", tab("金矿活动"), isFilled},
    {"war-presents", tab("国战活动"), isFilled},
    {"fief-presents", tab("封地活动"), isFilled},
    {"login-gift", [] { close<ActivityWindow>(); onCity("sevenDayGiftView")(); }, isShown<sevenDayGiftView>},
    {"login-gift-waits", taps<sevenDayGiftView>("day2"), isShown<sevenDayGiftView>},
    {"month", [] { close<sevenDayGiftView>(); onCity("signView")(); }, isShown<signView>},
    {"award", [] { close<signView>(); onCity("ActivityAward")(); }, isShown<CActivityAwardView>},
    // What no button opens
    {"centre", [] { close<CActivityAwardView>(); onCity("ChallengeActivities")(); }, isShown<ActivityWindow>},
    {"half-price", [] { without<OperatingActiveLayer>(OperatingActiveLayer::HalfPrice)(); }, isShown<OperatingActiveLayer>},
    {"floors", without<ToweFloorPanels>(), isFilled},
    {"hours", without<ActivitiesPanel>(), isShown<ActivitiesPanel>},
    {"old-login-gift", [] { close<ActivityWindow>(); putOver(make<CSevenDayGift>()); }, isShown<CSevenDayGift>},
    {"old-month", [] { close<CSevenDayGift>(); putOver(make<CSignInLayer>()); }, isShown<CSignInLayer>},
    {"old-day", [] { Director::get().touches().tap(*dynamic_cast<ListView&>(*shown<CSignInLayer>()->find("ListView_1")).row(0)); }, isShown<CSignInDetailLayer>},
    {"old-price", [] { putOver(make<CReSign>(1)); }, isShown<CReSign>},
});
// clang-format on
}  // namespace walk
