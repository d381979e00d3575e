#include "game/Ui/Activities/CashRank.h"

#include "game/Logic/Logic.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart joined([] {
  ChallengeActivities::tabs().push_back(
      {7, "充值排名", [] { return runs(Logic->rechargeRank); }, [] { return Logic->rechargeRank == 1; }, page<RechargeRankPanel>});
  ChallengeActivities::tabs().push_back(
      {16, "消费排行", [] { return runs(Logic->consumeRank); }, [] { return Logic->consumeRank == 1; }, page<ConsumeRankLayer>});
});

RechargeRankPanel::RechargeRankPanel(ActivityWindow& window) : CashRank(window, "GetRechargeRankAct", "充值", &ServerNotices::rechargeRank) {}
ConsumeRankLayer::ConsumeRankLayer(ActivityWindow& window) : CashRank(window, "GetConsumeRankAct", "消费", &ServerNotices::consumeRank) {}

CashRank::CashRank(ActivityWindow& window, const char* request, const char* verb, data::Int ServerNotices::* status)
    : RankPage(window, "元宝",
               {.request = request,
                .rows = "info.rankList",
                .key = "rankId",
                .body =
                    [](int page) {  // the server knows the first as 0
                      return Value{{"pageSize", PagedList::kPageSize}, {"pageNo", page == 1 ? 0 : page}};
                    },
                .onReply = [this](const Value& reply) { told(reply["info"]); }}),
      status_(status) {
  ui.btnPanel.mine.title->setText(std::string("我的") + verb);
  ui.btnPanel.mine.num->setText("0");
  ui.btnPanel.charge_btn->setVisible(true);
}

void CashRank::enter() { pages_.open(); }

void CashRank::exit() {
  if ((*Logic).*status_ != 1) return;
  (*Logic).*status_ = 3;
  tellActivities();
}

RankPage::Entry CashRank::read(const Value& row) const {
  return {row["rankId"].num(),    row["userName"].text(), row["iconId"].text(), row["guildName"].text(),
          row["countryId"].num(), row["vipLv"].num(),     row["cashNum"].num()};
}

/// What a reply leaves out stays as it was.
void CashRank::told(const Value& info) {
  if (info.has("awardList")) awards_ = rankAwardsOf(info["awardList"]);
  if (info.has("endDttm") || pages_.count() == 0) showEnd(info["endDttm"].num());
  if (info.has("myCash")) ui.btnPanel.mine.num->setText(std::to_string(info["myCash"].num()));
  pages_.more = info.has("rankList");
  if (pages_.more) return;
  if (pages_.count()) CSystemTips::create("已到达排行榜的最下页！");
  else ui.None_tip->setVisible(true);
}

void CashRank::OnBtnClick(Button& sender) {
  if (ui.btnPanel.charge_btn == &sender) goOnTo(window_, "Recharge");
  else RankPage::OnBtnClick(sender);
}
}  // namespace qel::ui
