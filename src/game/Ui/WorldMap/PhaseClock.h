#pragma once
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/mapPhase.h"

namespace qel::ui {
/// A phase of the world with its countdown. When that has run out it asks the server for the next one, also if it ended while
/// another scene covered the screen, and again every three seconds while the server still names the same end.
class PhaseClock {
 public:
  struct Phase {
    std::string title;
    int64_t end = 0;  // server time
  };
  PhaseClock(Layer& owner, const config::parts::mapPhase& nodes, std::function<Phase()> read) : owner_(owner), nodes_(nodes), read_(std::move(read)) {}
  /// Shows the phase as the records have it now.
  void refresh();

 private:
  void ask();

  Layer& owner_;
  config::parts::mapPhase nodes_;
  std::function<Phase()> read_;
  int64_t counted_ = 0;
  bool asked_ = false;
};
}  // namespace qel::ui
