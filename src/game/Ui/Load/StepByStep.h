#pragma once
#include "engine/Clock.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Runs the jobs `next` to count - 1, as many a tick as leave the frame half of its time, then `done`. Ends with the screen.
inline void stepByStep(Layer& screen, size_t count, const std::function<void(size_t)>& job, const std::function<void()>& done, size_t next = 0) {
  const double end = steadySeconds() + 0.5 / CUpdater::framePerSec();
  while (next < count && steadySeconds() < end) job(next++);
  screen.doLater(1, [=, &screen] { next < count ? stepByStep(screen, count, job, done, next) : done(); });
}
}  // namespace qel::ui
