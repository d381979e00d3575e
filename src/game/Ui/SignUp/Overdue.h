#pragma once
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Asks again and again, three seconds apart, while the end that the server has named lies in the past. `end` gives 0 for none.
inline void askWhenOver(Layer& owner, std::function<int64_t()> end, std::function<void()> ask) {
  constexpr int64_t kPatience = 3000, kGrace = 1000;  // what waits for that end comes first
  owner.counter([end = std::move(end), ask = std::move(ask), asked = int64_t(0)]() mutable {
    const int64_t now = Tools->getTime(), over = end();
    if (!over || over + kGrace > now || now - asked < kPatience) return;
    asked = now;
    ask();
  }, CUpdater::framePerSec());
}
}  // namespace qel::ui
