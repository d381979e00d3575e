/*
 * Ranks the players of one country by the floors they climbed, page by page, on top of the general
 * ranking page. The chosen country goes into each page request, so a change of country throws the
 * pages away and opens them anew. Each reply also brings the player's own rank, which findMe()
 * needs before it asks for the page he stands on.
 */
#include "game/Ui/Activities/TowerPanels.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/CCountrySelectLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr int kFirstWeek = 2;  // among the rankings of the tower

int64_t end() { return endOfWeek(KingData->BaseInfoData->serverStartTime); }

/// From the server's second day on.
const AtStart joined([] {
  constexpr int64_t kSixDays = 6 * 86400000;
  ChallengeActivities::tabs().push_back({2, "真武勇士", [] {
    // With five days left the tab is there; with six and a half it is still too early, and at zero
    // the ranking is over.
    const int64_t left = end() - Tools->getTime();
    return left > 0 && left <= kSixDays;
  }, {}, page<TowerPanels>});
});
}  // namespace

TowerPanels::TowerPanels(ActivityWindow& window)
    : RankPage(window, "层数", {.request = "GetTowerRank", .rows = "infoList", .key = "userInfo.userId", .body = [this](int page) {
                                  // The body is built when a page is asked for, so it takes the
                                  // country that countryId_ holds by then.
                                  return Value{{"type", kFirstWeek}, {"pageNo", page}, {"countryId", countryId_}};
                                }, .onReply = [this](const Value& reply) { told(reply); }}) {
  awards_ = towerRankAwards();
  ui.btnPanel.mine.title->setText("我的排名");
  ui.btnPanel.mine.num->setText("未上榜");
  ui.btnPanel.select_btn->setVisible(true);
  ui.btnPanel.myrank_btn->setVisible(true);
}

void TowerPanels::enter() {
  showEnd(end());
  restart(KingData->BaseInfoData->countryId);
}

void TowerPanels::choose(int64_t countryId) {
  countryId_ = countryId;
  ui.btnPanel.select_btn.title->setText(resHelper->getCountryNameById(countryId));
}

void TowerPanels::restart(int64_t countryId) {
  // The country has to be set before open(), whose request reads it.
  choose(countryId);
  pages_.clear();
  pages_.open();
}

RankPage::Entry TowerPanels::read(const Value& row) const {
  const Value& user = row["userInfo"];
  return {user["rankId"].num(),    user["userName"].text(), user["icon"].text(),  user["guildName"].text(),
          user["countryId"].num(), user["vipLv"].num(),     row["towerNum"].num()};
}

void TowerPanels::told(const Value& reply) {
  pages_.more = pages_.lastPage() < reply["sumPage"].num();
  // Both tests are needed: an empty later page must not bring up the tip while earlier rows still
  // stand.
  ui.None_tip->setVisible(pages_.count() == 0 && reply["infoList"].size() == 0);
  // A reply without the list leaves the known rank as it was.
  if (!reply.has("infoList")) return;
  myRank_ = reply["myRank"].num();
  ui.btnPanel.mine.num->setText(myRank_ > 0 ? std::to_string(myRank_) : "未上榜");
}

/// Shows the page on which the player stands, among those of his country.
void TowerPanels::findMe() {
  if (myRank_ <= 0) return void(CSystemTips::create("您还没有上榜，请再接再励！"));
  pay(*ui.btnPanel.myrank_btn, "GetTowerRankByName", {{"type", kFirstWeek}}, [this](const CSockMessage& reply) {
    if (!reply.body.has("infoList")) return;
    // choose() instead of restart(): the reply already holds the right page, and restart() would
    // clear the pages and open them again. Until a list arrives, the country on show stays.
    choose(KingData->BaseInfoData->countryId);
    pages_.show(int(reply.body["pageNo"].num()), reply.body);
    const auto row = pages_.rowOf("userInfo.rankId", reply.body["targetRankId"]);
    // The page may come without the player's row; then it is shown with nothing selected.
    if (!row) return;
    pages_.select(*row);
    pages_.showSelected();
  });
}

void TowerPanels::OnBtnClick(Button& sender) {
  if (ui.btnPanel.select_btn == &sender) putOver(this, ::make<CCountrySelectLayer>([this](int64_t countryId) { restart(countryId); }, false));
  else if (ui.btnPanel.myrank_btn == &sender) findMe();
  else if (ui.btnPanel.help_btn == &sender) putOver(this, ::make<comm_gift_preview_Layer>());
  else RankPage::OnBtnClick(sender);
}
}  // namespace qel::ui
