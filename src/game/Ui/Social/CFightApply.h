#pragma once
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// A request to spar: asks the player whether he accepts another's, or waits for the answer to his own. It ends after 30 seconds.
class CFightApply {
 public:
  enum Kind { Request, Waiting };
  static Ref<Layer> create(int64_t userId, const std::string& userName, Kind kind);
};
}  // namespace qel::ui
