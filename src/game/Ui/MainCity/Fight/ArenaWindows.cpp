/*
 * Fills the arena's smaller windows: the list of past fights, the table of rewards and the notice
 * of a new best rank. The list is asked from the server on entering and built from the reply; its
 * rows lead into a replay or a revenge, which is requested first and then entered by the id in the
 * answer. The rewards come from the ArenaAward table through CArena::getGiftData, as on the arena
 * screen itself.
 */
#include "game/Ui/MainCity/Fight/ArenaWindows.h"

#include <algorithm>

#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Fight/CArena.h"

namespace qel::ui {
std::string timeAgo(int64_t ms) {
  // A time ahead of the clock counts as 0 minutes. 1625 minutes give 1 day, 3 hours and 5 minutes;
  // units at zero are left out, so 1440 minutes give just the day.
  const int64_t minutes = std::max<int64_t>(0, Tools->getTime() - ms) / 60000;
  if (minutes < 2) return "刚刚";
  std::string text;
  for (auto [number, unit] : {std::pair(minutes / 1440, "天"), {minutes / 60 % 24, "小时"}, {minutes % 60, "分钟"}})
    if (number) text += std::to_string(number) + unit;
  return text + "前";
}

void CReport::enter() {
  // Hidden until the reply is there, so the label for an empty list doesn't show too early.
  ui.infoPanel.listPanel->setVisible(false);
  sendProtocol("GetCombatReport", {}, [this](const CSockMessage& reply) {
    auto reports = reply.body["report"].items();
    // The larger reportId is taken as the later fight.
    std::stable_sort(reports.begin(), reports.end(), [](auto& a, auto& b) { return a["reportId"].num() > b["reportId"].num(); });
    ui.infoPanel.listPanel->setVisible(true);
    ui.infoPanel.listPanel.empty->setVisible(reports.empty());
    // Entering again would otherwise add the rows a second time.
    ui.infoPanel.listPanel.listView->clear();
    for (auto& report : reports) addRow(report);
  });
}

void CReport::addRow(const Value& report) {
  auto row = ui.infoPanel.listPanel.listView->append(ui.infoPanel.listViewcell);
  const auto type = report["winType"].num();
  // 1 and 3 are wins, 2 and 4 defeats; another value leaves the layout's picture.
  if (type >= 1 && type <= 4) row.result->setPicture(type % 2 ? "G_PK_result_win.png" : "G_PK_result_lose.png");
  // A smaller rank is better, so old minus new is the climb: from 12 to 9 gives 3 and the arrow
  // up.
  const auto rise = report["oldRankId"].num() - report["newRankId"].num();
  row.rank->setText("第" + report["newRankId"].toText() + "名");
  row.arrow->setPicture(rise > 0 ? "comm_jiantoushuxing_shang.png" : "comm_jiantoushuxing_xia.png");
  row.change->setText(std::to_string(std::abs(rise)));
  row.headbkg.head->setPicture(resHelper->getHeadPic(report["icon"].text()));
  row.name->setText(report["userName"].text());
  row.power->setText(report["powerNum"].toText());
  row.country->setPicture(resHelper->getCountryIconById(report["countryId"].num()));
  row.time->setText(timeAgo(report["combatTime"].num()));
  row.play_btn->onClick([id = report["combatId"].text()] { Logic->tryEnterCombat(id); });
  // Button and report are captured by value, because the handler outlives this call and the reply.
  row.revenge_btn->onClick([this, button = row.revenge_btn, report] { revenge(*button, report); });
}

void CReport::revenge(Button& button, const Value& report) {
  pay(button, "ArenaRevenge", {{"targetUserId", report["userId"]}, {"reportId", report["reportId"]}},
      [](const CSockMessage& reply) { Logic->tryEnterCombat(reply.body["CombatId"].text()); });
}

CGift::CGift(int64_t myRank) {
  auto& mine = ui.infoPanel.MYPanel;
  const auto gift = CArena::getGiftData(myRank);
  mine->setVisible(!gift.empty());
  mine.rank->setText("第" + std::to_string(myRank) + "名");
  showAwards({mine.item1, mine.item2, mine.item3}, gift);
  // A band's reward is looked up by its first rank, which lies inside it. A band from 11 to 20
  // reads "11-20", one of a single rank just its number.
  for (Row band : Tools->requireConfig("config/Data/ArenaAward")) {
    auto row = ui.infoPanel.listView->append(ui.infoPanel.listViewcell);
    const auto best = band.text("minRankId"), last = band.text("maxRankId");
    row.rank->setText(best == last ? best : best + "-" + last);
    showAwards({row.item1, row.item2, row.item3}, CArena::getGiftData(band.num("minRankId")));
  }
}

CHighestGiftLayer::CHighestGiftLayer(const Value& best) {
  auto& panel = ui.infoPanel;
  const auto old = best["oldBestRank"].num(), now = best["newBestRank"].num();
  panel.old->setText("第" + std::to_string(old) + "名");
  panel.new_->setText("第" + std::to_string(now) + "名");
  // From rank 50 to 42 this shows 8.
  panel.rise->setText(std::to_string(old - now));
  panel.cash->setText(best["addCash"].toText());
}
}  // namespace qel::ui
