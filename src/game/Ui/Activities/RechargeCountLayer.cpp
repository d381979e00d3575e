/*
 * Lets the player pick awards for recharged ingots. AwardPage does the display; this class feeds
 * it steps, claim requests and top figures from the shared RechagreCount record.
 */
#include "game/Ui/Activities/RechargeCountLayer.h"

#include "game/Data/CKingData.h"
#include "game/Data/RechagreCount.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Activities/ChallengeActivities.h"

namespace qel::ui {
static const AtStart joined([] {
  ChallengeActivities::tabs().push_back(
      {19, "累充选奖", [] { return runs(Logic->rechargeCount); }, [] { return Logic->rechargeCount == 2; }, page<RechargeCountLayer>});
});

RechargeCountLayer::RechargeCountLayer(ActivityWindow& window) : AwardPage(window) {
  offer("去充值", [this] { goToRecharge(); });
}

std::vector<AwardPage::Step> RechargeCountLayer::steps(int) const {
  const auto& record = *KingData->RechagreCount;
  std::vector<Step> steps;
  // Stops at the first position without an award, so they must run from 1 without a gap: 1, 2 and
  // 4 would show two. One leftNum serves all steps, so they become ready or not together.
  for (int64_t pos = 1; const auto award = record.awardList[pos]; pos++)
    steps.push_back({pos, "每充值" + std::to_string(record.perNum) + "元宝，可任选一份", awardsOf(award->itemList),
                     record.leftNum > 0 ? AwardState::Ready : AwardState::NotYet});
  return steps;
}

AwardPage::Request RechargeCountLayer::claim(int, int64_t pos) const {
  return {"GainRechargeCountAward", {{"actId", KingData->RechagreCount->actId.value()}, {"pos", pos}}};
}

void RechargeCountLayer::showTop() {
  const auto& record = *KingData->RechagreCount;
  fact(1, "已充值", record.totalCash);
  fact(2, "可选次数", record.leftNum);
  showEnd(record.endDttm);
}

void RechargeCountLayer::settle() {
  // Once nothing waits, the status drops from the 2 that the tab's check looks for.
  if (!waits()) Logic->rechargeCount = 1;
}
}  // namespace qel::ui
