#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Geometry.h"

class Node;

/// One action at work on one node.
class ActionRun {
 public:
  virtual ~ActionRun() = default;
  /// Goes on by `seconds`; the time that was left over when it ended, or below 0 while it still runs.
  virtual float step(Node& node, float seconds) = 0;
  /// Called when it is stopped before its end, to undo what must not stay.
  virtual void stop(Node&) {}
};

/// A change of a node over time, as a plan that can be run any number of times.
/// Left-over time goes to the next step; each call happens exactly once; relative moves on one node add up.
class Action {
 public:
  struct Plan {
    virtual ~Plan() = default;
    virtual std::shared_ptr<ActionRun> start() const = 0;
    /// The way back; only relative changes, delays and what is made of them have one. Throws for others.
    virtual Action reverse() const;
    virtual float duration() const { return 0; }
  };
  explicit Action(std::shared_ptr<const Plan> plan) : plan_(std::move(plan)) {}
  const Plan& plan() const { return *plan_; }
  Action reverse() const { return plan_->reverse(); }

 private:
  std::shared_ptr<const Plan> plan_;
};

/// The actions there are; times in seconds, angles in degrees clockwise.
namespace act {
Action moveTo(float seconds, Vec2 to);
Action moveBy(float seconds, Vec2 by);
Action scaleTo(float seconds, float to);
Action scaleTo(float seconds, float x, float y);
Action scaleBy(float seconds, float by);
Action rotateTo(float seconds, float degrees);
Action rotateBy(float seconds, float degrees);
Action fadeTo(float seconds, int opacity);
Action fadeIn(float seconds);
Action fadeOut(float seconds);
Action tintTo(float seconds, Color to);
/// Never writes the visible flag.
Action blink(float seconds, int times);
/// A cubic curve to its third point; points are relative to the start for `curveBy`.
Action curveTo(float seconds, Vec2 first, Vec2 second, Vec2 to);
Action curveBy(float seconds, Vec2 first, Vec2 second, Vec2 by);
Action jumpTo(float seconds, Vec2 to, float height, int jumps);
Action jumpBy(float seconds, Vec2 by, float height, int jumps);
/// Shows pictures in turn on an `Image`: "blast_%02d.png" from 1 to `count`.
Action pictures(const char* pattern, int count, float secondsEach);
Action delay(float seconds);
Action call(std::function<void()> f);
Action place(Vec2 at);
Action show();
Action hide();
Action removeSelf();
Action sequence(std::vector<Action> inTurn);
Action together(std::vector<Action> atOnce);
Action repeat(Action what, int times);
Action forever(Action what);
Action easeIn(Action what, float rate);
Action easeOut(Action what, float rate);
Action sineIn(Action what);
Action sineOut(Action what);
Action sineInOut(Action what);
Action expoOut(Action what);
Action expoInOut(Action what);
Action backOut(Action what);
}  // namespace act
