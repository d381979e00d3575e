#pragma once
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/comm_gift_preview_Layer.h"

namespace qel::ui {
/// What the ranks from `first` to `last` bring.
struct RankAward {
  int64_t first, last;
  Awards awards;
};
using RankAwards = std::vector<RankAward>;
/// As the server lists them, and those of the tower's first week.
RankAwards rankAwardsOf(const Value& awardList);
RankAwards towerRankAwards();
/// What a rank brings: of several ranges the last one counts. Nothing for a rank in none.
Awards awardsOfRank(const RankAwards& ranges, int64_t rank);

/// The prizes of a whole ranking.
class comm_gift_preview_Layer : public Screen<PopWndTouchRemove, config::ui::common::comm_gift_preview_Layer> {
 public:
  explicit comm_gift_preview_Layer(RankAwards ranges);
  /// The prizes of the tower's first week, and when they come.
  comm_gift_preview_Layer();
};
}  // namespace qel::ui
