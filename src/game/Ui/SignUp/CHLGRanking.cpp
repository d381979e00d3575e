/*
 * Fetches the ranking of the war at the pass and lists it in blocks of nine. enter() keeps the
 * whole answer, and loadMore() appends the next block, at first directly and then when the list is
 * scrolled to its bottom.
 */
#include "game/Ui/SignUp/CHLGRanking.h"

#include <algorithm>

#include "game/Tools/Tools.h"

namespace qel::ui {
CHLGRanking::CHLGRanking() {
  ui.bkgPanel.info_Panel.rank_ListView->setScrollHandler([this](ScrollEvent event) {
    if (event == ScrollEvent::Bottom) loadMore();
  });
}

void CHLGRanking::enter() {
  sendProtocol("GetWarRealTimeRank", {}, [this](const CSockMessage& reply) {
    ui.bkgPanel.info_Panel.rank_ListView->clear();
    ranks_ = reply.body["ranks"].items();
    loadMore();
  });
}

void CHLGRanking::loadMore() {
  constexpr size_t onceCreateMaxCount = 9, kMedals = 3;
  auto& panel = ui.bkgPanel.info_Panel;
  // The hint is itself a row of the list. It has to go before count() is read, or it would count
  // as a rank and an entry would be skipped.
  if (more_) more_->remove();
  // With 20 entries, three calls build rows 0 to 8, 9 to 17 and 18 to 19; the last adds no hint.
  const size_t built = panel.rank_ListView->count(), until = std::min(ranks_.size(), built + onceCreateMaxCount);
  for (size_t i = built; i < until; i++) {
    const auto row = panel.rank_ListView->append(panel.rank_ListView_cell);
    row.rank->setText(std::to_string(i + 1));
    if (i < kMedals) row.rank->setLook("heading");
    row.hero_name->setText(ranks_[i]["userName"].text());
    row.active->setText(ranks_[i]["activeSorce"].toText());
    row.country->setText(Tools->takeConfig("config/Data/main/Country", ranks_[i]["countryId"].num()).text("name"));
  }
  if (until < ranks_.size()) more_ = panel.rank_ListView->append(panel.loadMoreText);
}
}  // namespace qel::ui
