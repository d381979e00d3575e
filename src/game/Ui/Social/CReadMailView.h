#pragma once
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
class CMailSysLayer;

/// Shows a mail of the box in full: one of the server with its attachments, or one of a player, to be answered.
class CReadMailView {
 public:
  static Ref<Layer> create(CMailSysLayer& box, int64_t msgId);
};
}  // namespace qel::ui
