#pragma once
#include "game/Tools/Table.h"

namespace qel::ui {
/// What has to be remembered from before a fight for a stage of the campaign.
struct StageFight {
  Row stage;
  bool everWon = false;
  int64_t usrLv = 0, honor = 0;

  /// The king as he is now.
  StageFight(const Row& stage, bool everWon);
  /// Shows the fight to which "RiskCombat" was the request, or only its result. True for the latter: nobody leaves the city then.
  bool show(const Value& reply) const;
};
}  // namespace qel::ui
