#include "game/Ui/Activities/DailyRecharge.h"

#include "game/Data/CKingData.h"
#include "game/Data/DailyConsume.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
static const AtStart joined([] {
  ChallengeActivities::tabs().push_back(
      {17, "每日充值", [] { return runs(Logic->singleRecharge); }, [] { return Logic->singleRecharge == 2; }, page<DailyRecharge>});
  ChallengeActivities::tabs().push_back(
      {18, "每日消费", [] { return runs(Logic->singleConsume); }, [] { return Logic->singleConsume == 2; }, page<DailyConsume>});
});

DailyRecharge::DailyRecharge(ActivityWindow& window) : AwardPage(window) {
  offer("去充值", [this] { goToRecharge(); });
  ui.topPanel.box_close->onClick([this] { openChest(); });
}

DailyConsume::DailyConsume(ActivityWindow& window) : DailyRecharge(window) { ui.topPanel.main_btn->setVisible(false); }

data::DailyRecharge& DailyRecharge::record() const { return *KingData->DailyRecharge; }
data::Int& DailyRecharge::status() const { return Logic->singleRecharge; }
data::DailyRecharge& DailyConsume::record() const { return *KingData->DailyConsume; }
data::Int& DailyConsume::status() const { return Logic->singleConsume; }

std::vector<AwardPage::Step> DailyRecharge::steps(int) const {
  std::vector<Step> steps;
  for (auto& [day, award] : record().info->awardList)
    steps.push_back({.id = day,
                     .title = award->dateStr.text() + "当日" + verb() + "满" + std::to_string(award->cash) + "元宝，可领取",
                     .awards = awardsOf(award->itemList),
                     .state = award->status == 3   ? AwardState::Taken
                              : award->status == 2 ? AwardState::Ready
                                                   : AwardState::NotYet,
                     .locked = award->total < award->cash});
  return steps;
}

AwardPage::Request DailyRecharge::claim(int, int64_t dateCount) const {
  return {"GainSingleDayRechargeAward", {{"dateCount", dateCount}, {"actId", record().info->actId.value()}}};
}
AwardPage::Request DailyConsume::claim(int, int64_t dateCount) const {
  return {"GainSingleDayConsumeAward", {{"dateCount", dateCount}, {"actId", record().info->actId.value()}}};
}

int64_t DailyRecharge::claimedDays() const {
  const auto all = steps(0);
  return std::count_if(all.begin(), all.end(), [](auto& step) { return step.state == AwardState::Taken; });
}

bool DailyRecharge::chestWaits() const {
  const auto& info = *record().info;
  return info.bxStatux == 1 || (info.bxStatux == 0 && info.bxNeedNum > 0 && claimedDays() >= info.bxNeedNum);
}

void DailyRecharge::showTop() {
  const auto& info = *record().info;
  fact(1, std::string("今日") + verb(), info.todayCash);
  fact(2, "宝箱需领取天数", info.bxNeedNum);
  ui.topPanel.box_close->setVisible(info.bxNeedNum > 0);
  setEffect(*ui.topPanel.box_close, chestWaits(), "effect_plist/UI_ZhanYiBaoXiang", "fire");
}

void DailyRecharge::settle() {
  if (!waits() && !chestWaits()) status() = 1;
}

void DailyRecharge::openChest() {
  const auto& info = *record().info;
  const auto chest = putOver(this, ::make<GiftList>(awardsOf(info.bxItemList)));
  if (info.bxStatux == 2) {
    chest->tell("已领取");
  } else if (chestWaits()) {
    chest->offer("领取", [this, chest](Button& button) {
      const auto [request, body] = claim(0, 0);
      pay(button, request, body, [this, chest] {
        if (chest) chest->remove();
        claimed();
      });
    });
  } else {
    chest->tell(std::string("已领取每日") + verb() + "奖励" + std::to_string(claimedDays()) + "次，再领取" +
                std::to_string(std::max<int64_t>(info.bxNeedNum - claimedDays(), 0)) + "次可\n额外领取以上道具");
  }
}
}  // namespace qel::ui
