/*
 * Puts a recharge tab and a spending tab among the challenge activities and fills their pages from
 * one base. The base turns the record's thresholds into steps and measures each against the
 * running total, while the two pages supply the record, the word for what is counted and the
 * requests. A status of 2 in Logic answers the tab's second test, and settle() lowers it to 1 once
 * nothing waits.
 */
#include "game/Ui/Activities/TotalBack.h"

#include "game/Data/CKingData.h"
#include "game/Data/CRechargeBack.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Activities/ChallengeActivities.h"

namespace qel::ui {
namespace {
const AtStart joined([] {
  ChallengeActivities::tabs().push_back({14, "充值返利", [] { return runs(Logic->totalRecharge) || runs(Logic->kaiFuTotalRecharge); }, [] {
    return Logic->totalRecharge == 2 || Logic->kaiFuTotalRecharge == 2;
  }, page<RechargeBack>});
  ChallengeActivities::tabs().push_back({15, "消费返利", [] { return runs(Logic->totalConsume); }, [] { return Logic->totalConsume == 2; }, page<ConsumeBack>});
});

// Read afresh at each use, so that type 0 or 1 in the requests and the status in settle() speak of
// the same activity.
bool opening() { return runs(Logic->kaiFuTotalRecharge); }
}  // namespace

std::vector<AwardPage::Step> TotalBack::steps(int) const {
  std::vector<Step> steps;
  // Taken is tested first, since the total still covers an award after it was claimed. At a total
  // of 500, an unclaimed award for 500 is Ready and one for 1000 is NotYet.
  for (auto& [needNum, award] : info().awardList)
    steps.push_back({needNum, "活动期间累计" + (verb() + std::to_string(needNum)) + "元宝，可领取", awardsOf(award->awardList),
                     award->awardStatus == 1      ? AwardState::Taken
                     : needNum <= info().totalNum ? AwardState::Ready
                                                  : AwardState::NotYet});
  return steps;
}

void TotalBack::showTop() {
  fact(1, std::string("已") + verb(), info().totalNum);
  showEnd(info().endDttm);
}

const data::CConsumeTotalInfo& ConsumeBack::info() const { return *KingData->ConsumeData->info; }

AwardPage::Request ConsumeBack::claim(int, int64_t needNum) const { return {"GainTotalConsumeAward", {{"needNum", needNum}, {"actId", info().actId.value()}}}; }

void ConsumeBack::settle() {
  if (!waits()) Logic->totalConsume = 1;
}

const data::CConsumeTotalInfo& RechargeBack::info() const { return *KingData->RechargeData->info; }

AwardPage::Request RechargeBack::view() const { return {"GetTotalRechargeAct", {{"type", opening() ? 0 : 1}}}; }

AwardPage::Request RechargeBack::claim(int, int64_t needNum) const {
  return {"GainTotalRechargeAward", {{"type", opening() ? 0 : 1}, {"needNum", needNum}, {"actId", info().actId.value()}}};
}

void RechargeBack::settle() {
  if (!waits()) (opening() ? Logic->kaiFuTotalRecharge : Logic->totalRecharge) = 1;
}
}  // namespace qel::ui
