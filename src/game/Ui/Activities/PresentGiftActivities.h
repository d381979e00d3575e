#pragma once
#include "game/Ui/Activities/ActivityWindow.h"

namespace qel::ui {
/// The welfare window: presents of ingots for levels, fights and wars.
class PresentGiftActivities : public ActivityWindow {
 public:
  PresentGiftActivities();
  /// Its tabs; each page adds its own.
  static std::vector<ActivityTab>& tabs();
  /// For what isn't there yet.
  static void notYetUsed();
};
}  // namespace qel::ui
