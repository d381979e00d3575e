/*
 * Counts down to the end of a phase read afresh each time, and at zero asks the server for the
 * next one.
 */
#include "game/Ui/WorldMap/PhaseClock.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
void PhaseClock::refresh() {
  const Phase phase = read_();
  // Only an end that was counted here shows as zero; one already past at the first look stays
  // hidden.
  const bool ahead = phase.end > Tools->getTime(), ran = !ahead && phase.end && phase.end == counted_;
  nodes_->setVisible(ahead || ran);
  nodes_.title->setText(phase.title);
  stopCountDown(*nodes_.time);
  if (ahead) {
    counted_ = phase.end;
    countDown(*nodes_.time, phase.end, [this] { refresh(); });
  } else if (ran) {
    nodes_.time->setText(timeLeft::hms(0));
    if (!asked_) ask();
  }
}

void PhaseClock::ask() {
  constexpr float kPatience = 3;
  asked_ = true;
  nodes_->run(act::sequence({act::delay(kPatience), act::call([this] {
    // Cleared before refreshing, so that an unchanged phase is asked for again.
    asked_ = false;
    refresh();
  })}));
  owner_.sendProtocol("GetGlobalCity");  // whoever shows the world hears of the answer
}
}  // namespace qel::ui
