/*
 * Moves a bar evenly from its present percentage to a new one. runBar() wraps a Run in a Plan and
 * starts it under one fixed tag, by which the next call finds and stops it. Finishing and stopping
 * both lead to end(), which calls back.
 */
#include "game/Logic/BarRun.h"

#include <utility>

namespace qel {
namespace {
constexpr int kTag = 1;

struct Run : ActionRun {
  float from, to, seconds, time = 0;
  std::function<void()> then;
  float step(Node& node, float passed) override {
    time += passed;
    static_cast<Bar&>(node).setPercent(from + (to - from) * std::min(1.f, time / seconds));
    // -1 means still running; afterwards the unused time is returned, 0.02 for a run of 0.5 that
    // has reached 0.52.
    if (time < seconds) return -1;
    end();
    return time - seconds;
  }
  void stop(Node&) override { end(); }
  void end() {
    // `then` is emptied before the call, so a stop after the end, or a callback that starts
    // another run, can't call it twice.
    if (const auto last = std::exchange(then, nullptr)) last();
  }
};
struct Plan : Action::Plan {
  std::shared_ptr<Run> run;
  // Hands out the same Run, with its elapsed time, so such an action is good for one start.
  std::shared_ptr<ActionRun> start() const override { return run; }
};
}  // namespace

void runBar(Bar& bar, float percent, float seconds, std::function<void()> then) {
  // Comes before the percentage is read below: the new run starts from wherever the old one, or
  // its callback, left the bar.
  bar.stopAction(kTag);
  auto plan = std::make_shared<Plan>();
  plan->run = std::make_shared<Run>();
  plan->run->from = bar.percent(), plan->run->to = percent, plan->run->seconds = seconds, plan->run->then = std::move(then);
  bar.run(Action(plan), kTag);
}
}  // namespace qel
