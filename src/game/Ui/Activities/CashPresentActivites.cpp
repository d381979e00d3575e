#include "game/Ui/Activities/CashPresentActivites.h"

#include "game/Data/CCashPresentData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "game/Ui/MainCity/Jumps.h"

namespace qel::ui {
namespace {
enum PresentType { GoldMine = 1, War, Fief };
constexpr int64_t kFights = 12, kFood = 21, kCity = 22, kKill = 23, kFief = 31;

const std::shared_ptr<data::CCashView>& viewOf(int presentType) {
  auto& king = *KingData;
  return presentType == GoldMine ? king.GoldMineCashData : presentType == War ? king.WarCashData : king.FiedCashData;
}
bool isOpen(PresentType type) { return viewOf(type) && viewOf(type)->isOpen; }

const AtStart joined([] {
  auto& tabs = PresentGiftActivities::tabs();
  tabs.push_back({5, "金矿活动", [] { return isOpen(GoldMine); }, [] { return Logic->GoldCashStatus == 1; }, page<CGoldMineCashPresent>});
  tabs.push_back({6, "国战活动", [] { return isOpen(War); }, [] { return Logic->FoodCashStatus + Logic->CityCashStatus + Logic->KillCashStatus != 0; },
                  page<CWarCashPresent>});
  tabs.push_back({7, "封地活动", [] { return isOpen(Fief); }, [] { return Logic->FiedCashStatus == 1; }, page<CFiedCashPresent>});
});

/// A fief that was never won counts as the grade below the lowest.
int64_t countOf(int64_t ladder, int64_t curNum) { return ladder == kFief && curNum == 0 ? 12 : curNum; }

/// A single ladder needs no button.
template <class Ladders> std::vector<std::string> titles(const Ladders& ladders) {
  std::vector<std::string> all;
  if (ladders.size() > 1)
    for (auto& ladder : ladders) all.push_back(ladder.title);
  return all;
}
}  // namespace

CashPresentActivites::CashPresentActivites(ActivityWindow& window, int presentType, std::vector<Ladder> ladders)
    : AwardPage(window, titles(ladders)), presentType_(presentType), ladders_(std::move(ladders)) {}

CGoldMineCashPresent::CGoldMineCashPresent(ActivityWindow& window)
    : CashPresentActivites(window, GoldMine, {{kFights, "金矿战斗次数", &ServerNotices::GoldCashStatus}}) {}
CWarCashPresent::CWarCashPresent(ActivityWindow& window)
    : CashPresentActivites(
          window, War,
          {{kKill, "杀敌", &ServerNotices::KillCashStatus}, {kCity, "攻城", &ServerNotices::CityCashStatus}, {kFood, "粮草", &ServerNotices::FoodCashStatus}}) {
}
CFiedCashPresent::CFiedCashPresent(ActivityWindow& window) : CashPresentActivites(window, Fief, {{kFief, "", &ServerNotices::FiedCashStatus}}) {}

std::vector<AwardPage::Step> CashPresentActivites::steps(int part) const {
  const auto& ladder = ladders_[size_t(part)];
  const auto& view = viewOf(presentType_);
  if (!view || !view->nums.contains(ladder.type)) return {};
  const auto& reached = *view->nums.at(ladder.type);
  const int64_t count = countOf(ladder.type, reached.curNum);
  std::vector<Step> steps;
  for (auto& row : Tools->takeConfigByProperty("config/Data/main/CashPresent", "childPresendType", ladder.type)) {
    const int64_t need = row.num("num");
    const bool fief = ladder.type == kFief;
    steps.push_back(
        {row.num("id"), fief ? row.text("des") : ladder.title + "达到" + std::to_string(need), ingots(row.num("award")),
         stateOf(reached.hasrwdIds.has(row.num("id")), fief ? count <= need : count >= need), fief ? "" : std::to_string(count) + "/" + std::to_string(need)});
  }
  return steps;
}

AwardPage::Request CashPresentActivites::claim(int part, int64_t id) const {
  return {"RwdCashPresent", {{"presentType", presentType_}, {"presentChildType", ladders_[size_t(part)].type}, {"id", id}}};
}

void CashPresentActivites::showTop() {
  int64_t sum = 0;
  for (auto& step : steps(part())) sum += step.awards.front().count;
  fact(1, "本榜共可得元宝", sum);
}

void CashPresentActivites::settle() {
  for (size_t i = 0; i < ladders_.size(); i++)
    if (!waits(int(i))) (*Logic).*ladders_[i].status = 0;
}

void CashPresentActivites::go() { presentType_ == GoldMine ? goThere(11001, &window_) : goToActivity(4, &window_); }
}  // namespace qel::ui
