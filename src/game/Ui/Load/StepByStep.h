#pragma once
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Runs the jobs 0 to count - 1, one every `period` ticks, and `done` in the turn after the last. Ends with the screen.
inline void stepByStep(Layer& screen, size_t count, int period, std::function<void(size_t)> job, std::function<void()> done) {
  screen.counter([=, next = size_t(0)]() mutable { next < count ? job(next++) : done(); }, period, double(count + 1));
}
}  // namespace qel::ui
