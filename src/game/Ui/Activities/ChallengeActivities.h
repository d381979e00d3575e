#pragma once
#include "game/Ui/Activities/ActivityWindow.h"

namespace qel::ui {
/// The activity centre.
class ChallengeActivities : public ActivityWindow {
 public:
  ChallengeActivities();
  /// Its tabs; each page adds its own: `static const AtStart joined([] { ChallengeActivities::tabs().push_back({...}); });`
  static std::vector<ActivityTab>& tabs();
};
}  // namespace qel::ui
