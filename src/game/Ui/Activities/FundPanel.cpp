#include "game/Ui/Activities/FundPanel.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CFundData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Glow.h"

namespace qel::ui {
static const AtStart joined([] {
  PresentGiftActivities::tabs().push_back({3, "成长基金", [] { return runs(Logic->growAwardStatus, -1); }, [] {
    return Logic->growAwardStatus >= 1 && Logic->growAwardStatus <= 3;
  }, page<FundPanel>});
});

namespace {
constexpr int kPrice = 1000, kNoble = 2;

std::string progress(int64_t have, int64_t need) { return std::to_string(have) + "/" + std::to_string(need); }
}  // namespace

std::vector<AwardPage::Step> FundPanel::steps(int part) const {
  const auto& fund = *KingData->FundData;
  const int64_t level = KingData->BaseInfoData->usrLv;
  std::vector<Step> steps;
  if (part == Levels) {
    for (auto row : Tools->takeConfig("config/Data/main/growcashaward")) {
      const auto need = row.num("level");
      steps.push_back({need, "君主达到" + std::to_string(need) + "级", ingots(row.num("cash")),
                       stateOf(fund.gainCashList.has(need), fund.buyTag == 1 && level >= need), progress(level, need)});
    }
  } else {
    for (auto row : Tools->takeConfig("config/Data/main/grownumaward")) {
      const auto need = row.num("num");
      steps.push_back({need, "购买人数达到" + std::to_string(need), awardsOf(row.num("dropEntId")),
                       stateOf(fund.gainNumList.has(need), fund.buyTag == 1 && fund.sumNum >= need), progress(fund.sumNum, need)});
    }
  }
  return steps;
}

AwardPage::Request FundPanel::claim(int part, int64_t id) const {
  if (part == Levels) return {"GainGrowCashAward", {{"level", id}}};
  return {"GainGrowNumAward", {{"num", id}}};
}

void FundPanel::showTop() {
  int64_t sum = 0;
  for (auto row : Tools->takeConfig("config/Data/main/growcashaward")) sum += row.num("cash");
  fact(1, "售价", kPrice);
  fact(2, "共返还", sum);
  fact(3, "已购人数", KingData->FundData->sumNum);
  const bool bought = KingData->FundData->buyTag == 1;
  offer(bought ? "已购买" : "购买", [this] { Buy(); });
  ui.topPanel.main_btn->setEnabled(!bought);
  setButtonGlow(*ui.topPanel.main_btn, !bought, "effect_plist/UI_ChengZhangJiJin");
}

void FundPanel::settle() { Logic->growAwardStatus = int64_t(waits(Levels)) + 2 * int64_t(waits(Buyers)); }

void FundPanel::Buy() {
  if (KingData->BaseInfoData->vipLv < kNoble) return void(CSystemTips::create("贵族等级达到2级才能购买！"));
  pay(*ui.topPanel.main_btn, "BuyGrowAward", {}, [this] {
    show(true);
    settle();
    tellActivities();
  });
}
}  // namespace qel::ui
