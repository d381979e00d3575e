#include "game/Ui/Activities/CActivityLayer.h"
#include "game/Ui/Activities/CDailyActivity.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Activities/EverydayBuy.h"
#include "game/Ui/Activities/HpAwardView.h"
#include "game/Ui/Activities/LuckyRollingLayer.h"
#include "game/Ui/Activities/sevenDayGuideActivities.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/GiftList.h"
#include "walk/ActivityTab.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// clang-format off
static const Area dailies("dailies", {
    {"centre", onCity("ChallengeActivities"), isShown<ActivityWindow>},
    {"wheel", tab("幸运转盘"), [] { return isShown<LuckyRollingLayer>() && shown<LuckyRollingLayer>()->find("bkgPanel")->visible(); }},
    {"wheel-turns", taps<LuckyRollingLayer>("roll_10_btn"), [] { return shown<LuckyRollingLayer>()->find("wheel")->rotation() > 300; }, Stop::Strip},
    {"wheel-won", nullptr, isShown<GiftList>},
    {"wheel-all", [] { tap<GiftList>("get_item"); tap<LuckyRollingLayer>("ALL_page_btn"); }, isShown<LuckyRollingLayer>},
    {"meal", tab("青梅煮酒"), isShown<HpAwardView>},
    {"pack", tab("每日购买"), [] { return isShown<CEverydayBuyLayer>() && shown<CEverydayBuyLayer>()->find("infoPanel")->visible(); }},
    {"pack-asked", taps<CEverydayBuyLayer>("buy_btn"), isShown<CConfirmDialog>},
    {"codes", [] { tap<CConfirmDialog>("NObtn"); Director::get().frame(0); tab("礼包兑换")(); }, isShown<CPresentExchange>},
    {"tasks", [] { close<ActivityWindow>(); onCity("ActivityLayer")(); }, [] { return isShown<CActivityLayer>() && shown<CActivityLayer>()->find("LoadingBar_Panel")->visible(); }},
    {"chest", [] { Director::get().touches().tap(*shown<CActivityLayer>()->find("reward3_panel")->find("btn")); }, isShown<GiftList>},
    {"calendar", [] { close<CActivityLayer>(); onCity("DailyActivity")(); }, isShown<CDailyActivity>},
    {"calendar-tomorrow", taps<CDailyActivity>("tab2"), isShown<CDailyActivity>},
    {"first-days", [] { close<CDailyActivity>(); onCity("sevenDayGuideActivities")(); }, isShown<sevenDayGuideActivities>},
    {"first-days-page", taps<sevenDayGuideActivities>("Btn_2"), isShown<sevenDayGuideActivities>},
});
// clang-format on
}  // namespace walk
