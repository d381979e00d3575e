/*
 * Adds the daily sign-in tab and holds one page at a time. changeTag removes the old page before
 * it adds the next, and shows the sign-in for values other than LoginGift and HalfPrice.
 */
#include "game/Ui/Activities/OperatingActiveLayer.h"

#include "game/Logic/Logic.h"
#include "game/Ui/Activities/CSignIn.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Activities/SevenDays.h"

namespace qel::ui {
static const AtStart joined([] {
  ChallengeActivities::tabs().push_back({10, "每日签到", {}, [] { return Logic->signStatus == 1; }, page<OperatingActiveLayer>});
});

OperatingActiveLayer::OperatingActiveLayer(ActivityWindow&, Page page) { changeTag(page); }

void OperatingActiveLayer::changeTag(Page page) {
  if (page_) page_->remove();
  if (page == LoginGift) page_ = add(::make<CSevenDaygift>());
  else if (page == HalfPrice) page_ = add(::make<CHalfPriceSell>());
  else page_ = add(::make<CSignIn>());
}
}  // namespace qel::ui
