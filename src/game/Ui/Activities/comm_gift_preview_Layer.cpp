/*
 * Brings rank prizes from the server's list or from the tower's table into one form, ranges of
 * ranks with their awards. A single rank can be looked up in them, or the popup shows them all,
 * one row per range.
 */
#include "game/Ui/Activities/comm_gift_preview_Layer.h"

#include <algorithm>

#include "game/Tools/Tools.h"

namespace qel::ui {
RankAwards rankAwardsOf(const Value& awardList) {
  RankAwards ranges;
  for (auto& range : awardList.items()) ranges.push_back({range["startRank"].num(), range["endRank"].num(), awardsOf(range["itemList"])});
  return ranges;
}

RankAwards towerRankAwards() {
  RankAwards ranges;
  for (auto row : Tools->takeConfig("config/Data/main/sevendaystowerrankaward"))
    ranges.push_back({row.num("startRank"), row.num("endRank"), awardsOf(row.num("dropPackId"))});
  return ranges;
}

Awards awardsOfRank(const RankAwards& ranges, int64_t rank) {
  // Searches from the back: with 1–10 listed before 5–20, rank 7 gets what 5–20 brings.
  const auto range = std::find_if(ranges.rbegin(), ranges.rend(), [&](auto& some) { return some.first <= rank && rank <= some.last; });
  return range == ranges.rend() ? Awards() : range->awards;
}

// The other constructor runs first and hides the tip, so it is shown afterwards.
comm_gift_preview_Layer::comm_gift_preview_Layer() : comm_gift_preview_Layer(towerRankAwards()) { ui.bkgPanel.tip1->setVisible(true); }

comm_gift_preview_Layer::comm_gift_preview_Layer(RankAwards ranges) {
  ui.bkgPanel.tip1->setVisible(false);
  // Sorts the window's own copy; the caller's order, on which awardsOfRank() depends, stays.
  std::sort(ranges.begin(), ranges.end(), [](auto& a, auto& b) { return a.last < b.last; });
  auto& panel = ui.bkgPanel.infoPanel;
  for (auto& range : ranges) {
    auto row = panel.ListView->append(panel.ListViewcell);
    const std::string first = std::to_string(range.first), last = std::to_string(range.last);
    row.rank_bkg.info->setText("第" + (first == last ? first : first + " — " + last) + "名");
    showAwards({row.item1, row.item2, row.item3, row.item4}, range.awards);
  }
}
}  // namespace qel::ui
