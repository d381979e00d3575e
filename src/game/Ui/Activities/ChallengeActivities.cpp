#include "game/Ui/Activities/ChallengeActivities.h"

#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("ChallengeActivities", plain<ChallengeActivities>); });

std::vector<ActivityTab>& ChallengeActivities::tabs() {
  static std::vector<ActivityTab> all;
  return all;
}

ChallengeActivities::ChallengeActivities() : ActivityWindow("活动中心") { showTabs(tabs()); }
}  // namespace qel::ui
