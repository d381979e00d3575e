/*
 * Builds the actions that move, fade, time and combine changes of a node. An action holds a plan
 * that says how long it takes and how it is reversed; starting the plan makes a run with its own
 * progress, so one plan can serve several nodes or rounds. A run is stepped with the frame's time
 * and answers with the time it didn't need, or -1 while it goes on. Sequences and repeats pass
 * that remainder to what comes next, so chains don't lose time at frame borders. The functions in
 * `act` put these parts together.
 */
#include "engine/Action.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/widgets/Image.h"

// Thrown when the reverse is built, not when it runs. A sequence or group with one such action,
// say a moveTo, can't be reversed as a whole.
Action Action::Plan::reverse() const { throw std::logic_error("this action has no way back"); }

namespace {
using Rate = std::function<float(float)>;
/// Sets the node to a share of the way, 0 to 1 (eased ways may overshoot).
using Way = std::function<void(Node&, float)>;

template <class P, class... Args> Action planned(Args&&... args) { return Action(std::make_shared<P>(std::forward<Args>(args)...)); }

/// A change over a time; `begin` reads the node when the action starts on it.
struct Tween : Action::Plan {
  float seconds;
  std::function<Way(Node&)> begin;
  std::function<Action()> back;

  // A negative time counts as 0. Without `back` the tween can't be reversed.
  Tween(float seconds, std::function<Way(Node&)> begin, std::function<Action()> back = nullptr)
      : seconds(std::max(seconds, 0.f)), begin(std::move(begin)), back(std::move(back)) {}
  float duration() const override { return seconds; }
  Action reverse() const override { return back ? back() : Plan::reverse(); }

  // Copies what it needs, so it doesn't refer to the plan while it runs.
  struct Run : ActionRun {
    const float seconds;
    const std::function<Way(Node&)> begin;
    Way way;
    float passed = 0;
    explicit Run(const Tween& plan) : seconds(plan.seconds), begin(plan.begin) {}
    // Returns the time left over once done: with 0.5 s to take, 0.48 s passed and a dt of 0.05, it
    // sets the end and returns 0.03.
    float step(Node& node, float dt) override {
      // Read at the first step and not at the start, so that the node is seen as the actions
      // before it left it.
      if (!way) way = begin(node);
      passed += dt;
      // The share is capped at 1, so the last step lands on the end however late the frame is. A
      // tween of no length goes straight there and divides by nothing.
      way(node, seconds > 0 ? std::min(passed / seconds, 1.f) : 1.f);
      return passed >= seconds ? passed - seconds : -1;
    }
    // A blink cut short may have left the node undrawn.
    void stop(Node& node) override {
      if (!node.drawn()) node.setDrawn(true);
    }
  };
  std::shared_ptr<ActionRun> start() const override { return std::make_shared<Run>(*this); }
};

/// Moves along a path given as offsets from the start, so that moves running side by side add up.
Action along(float seconds, std::function<std::function<Vec2(float)>(Node&)> path, std::function<Action()> back = nullptr) {
  return planned<Tween>(seconds, [path](Node& node) -> Way {
    return [offset = path(node), last = Vec2{}](Node& node, float t) mutable {
      const Vec2 now = offset(t);
      // Adds only what is new since the last step. On a way of 100, going from a share of 0.25 to
      // 0.5 adds 25, wherever the node has been put in between.
      node.setPosition(node.position() + now - last);
      last = now;
    };
  }, back);
}

/// A call, or another change that takes no time.
struct Instant : Action::Plan {
  std::function<void(Node&)> f;
  std::function<Action()> back;
  explicit Instant(std::function<void(Node&)> f, std::function<Action()> back = nullptr) : f(std::move(f)), back(std::move(back)) {}
  // Without `back` the reverse makes the same call again, as for `call`, `place` and `removeSelf`.
  Action reverse() const override { return back ? back() : planned<Instant>(f); }
  struct Run : ActionRun {
    std::function<void(Node&)> f;
    explicit Run(std::function<void(Node&)> f) : f(std::move(f)) {}
    float step(Node& node, float dt) override {
      f(node);
      // Took no time, so all of it is left for what follows.
      return dt;
    }
  };
  std::shared_ptr<ActionRun> start() const override { return std::make_shared<Run>(f); }
};

// Keeps the order: a group needs no other, and a sequence turns it round itself.
std::vector<Action> reversed(const std::vector<Action>& all) {
  std::vector<Action> back;
  for (auto& action : all) back.push_back(action.reverse());
  return back;
}

// Runs its actions one after another; reversed, it runs their reverses from the last to the first.
struct Sequence : Action::Plan {
  std::vector<Action> all;
  explicit Sequence(std::vector<Action> all) : all(std::move(all)) {}
  float duration() const override {
    float sum = 0;
    for (auto& action : all) sum += action.plan().duration();
    return sum;
  }
  Action reverse() const override {
    auto back = reversed(all);
    std::reverse(back.begin(), back.end());
    return act::sequence(std::move(back));
  }
  struct Run : ActionRun {
    std::vector<Action> all;
    size_t next = 0;
    std::shared_ptr<ActionRun> now;
    explicit Run(std::vector<Action> all) : all(std::move(all)) {}
    // Several actions may end in one frame: after a delay with 0.1 s to go, a dt of 0.25 leaves
    // 0.15 for the next. An empty sequence returns dt untouched.
    float step(Node& node, float dt) override {
      // Taken before the child runs, because the child may call code that cleans the node. After
      // that the step returns at once and touches no member.
      const auto mark = node.mark();
      while (next < all.size()) {
        if (!now) now = all[next].plan().start();
        // A local owner keeps the child alive through its own step, even if `now` is cleared
        // meanwhile.
        const auto held = now;
        // The place moves on first: a call that fails or stops this action must not be made twice.
        const size_t place = next++;
        now = nullptr;
        dt = held->step(node, dt);
        if (mark->cleaned) return 0;
        if (dt >= 0) continue;
        // The child isn't done: it gets its place back and goes on in the next frame.
        next = place;
        now = held;
        return -1;
      }
      return dt;
    }
    void stop(Node& node) override {
      // Only the current child has begun; those after it have changed nothing yet.
      if (now) now->stop(node);
    }
  };
  std::shared_ptr<ActionRun> start() const override { return std::make_shared<Run>(all); }
};

// Runs its actions side by side and is done when the longest is.
struct Together : Action::Plan {
  std::vector<Action> all;
  explicit Together(std::vector<Action> all) : all(std::move(all)) {}
  float duration() const override {
    float longest = 0;
    for (auto& action : all) longest = std::max(longest, action.plan().duration());
    return longest;
  }
  Action reverse() const override { return act::together(reversed(all)); }
  struct Run : ActionRun {
    std::vector<std::shared_ptr<ActionRun>> open;
    float step(Node& node, float dt) override {
      const auto mark = node.mark();
      // The remainder is the smallest of those that end in this frame: with 0.08 and 0.03 left
      // over, 0.03 goes on. An empty group leaves all of dt.
      float left = dt;
      // The list is emptied for the pass, and only unfinished runs are put back.
      auto now = std::exchange(open, {});
      for (auto& run : now) {
        const float rest = run->step(node, dt);
        if (mark->cleaned) return 0;
        if (rest < 0) open.push_back(run);
        else left = std::min(left, rest);
      }
      return open.empty() ? left : -1;
    }
    void stop(Node& node) override {
      for (auto& run : open) run->stop(node);
    }
  };
  std::shared_ptr<ActionRun> start() const override {
    auto run = std::make_shared<Run>();
    // Started together, though a tween still reads the node at its own first step.
    for (auto& action : all) run->open.push_back(action.plan().start());
    return run;
  }
};

struct Repeat : Action::Plan {
  Action what;
  int times;  // below 0: for ever
  Repeat(Action what, int times) : what(std::move(what)), times(times) {}
  // Infinite for an endless repeat, and so for a sequence or group that contains one.
  float duration() const override { return times < 0 ? INFINITY : what.plan().duration() * float(times); }
  Action reverse() const override { return planned<Repeat>(what.reverse(), times); }
  struct Run : ActionRun {
    Action what;
    int left;
    std::shared_ptr<ActionRun> now;
    Run(Action what, int times) : what(std::move(what)), left(times) {}
    // What a round leaves over goes into the next: rounds of 0.1 s and a dt of 0.25 finish two
    // rounds and put 0.05 into the third. A counted repeat of calls makes all of them in one
    // frame.
    float step(Node& node, float dt) override {
      const auto mark = node.mark();
      while (left != 0) {
        // A new run for each round, so that a tween reads the node again and a moveBy goes on from
        // where it stands.
        if (!now) now = what.plan().start();
        const auto held = now;
        const float rest = held->step(node, dt);
        if (mark->cleaned) return 0;
        if (rest < 0) return -1;
        now = nullptr;
        // An endless repeat stays at -1 and never reaches the 0 that ends the loop.
        if (left > 0) left--;
        // What takes no time runs once a frame, or it would never end.
        if (left < 0 && rest >= dt) return -1;
        dt = rest;
      }
      return dt;
    }
    void stop(Node& node) override {
      if (now) now->stop(node);
    }
  };
  std::shared_ptr<ActionRun> start() const override { return std::make_shared<Run>(what, times); }
};

/// Runs an action on a bent clock.
struct Eased : Action::Plan {
  Action what;
  Rate rate;
  Eased(Action what, Rate rate) : what(std::move(what)), rate(std::move(rate)) {}
  float duration() const override { return what.plan().duration(); }
  // The rate isn't mirrored: the way back of an easeIn starts slowly too.
  Action reverse() const override { return planned<Eased>(what.reverse(), rate); }
  std::shared_ptr<ActionRun> start() const override {
    // For a tween the share itself is bent, so it may run past 1 or back. The last step gives
    // exactly 1, whatever the rate yields there.
    if (auto tween = dynamic_cast<const Tween*>(&what.plan())) {
      Tween bent = *tween;
      bent.begin = [begin = tween->begin, rate = rate](Node& node) -> Way {
        return [way = begin(node), rate](Node& node, float t) { way(node, t >= 1 ? 1 : rate(t)); };
      };
      return bent.start();
    }
    // Other actions know only elapsed time, so here the rate decides how much of it the inner run
    // gets.
    struct Run : ActionRun {
      std::shared_ptr<ActionRun> inner;
      Rate rate;
      float whole, passed = 0, bent = 0;
      float step(Node& node, float dt) override {
        passed += dt;
        // With a whole of 2 s and easeIn at rate 2, 1 s passed gives 0.5 s inside, and 1.5 s gives
        // 1.125 s, a step of 0.625. The inner clock can't go back, hence the maximum.
        const float to = passed >= whole ? whole : std::max(bent, rate(passed / whole) * whole);
        // The last step also hands in the time beyond the end, so that the inner run can return it
        // as its remainder.
        const float rest = inner->step(node, passed >= whole ? to - bent + passed - whole : to - bent);
        bent = to;
        return rest;
      }
      void stop(Node& node) override { inner->stop(node); }
    };
    auto run = std::make_shared<Run>();
    run->inner = what.plan().start();
    run->rate = rate;
    run->whole = duration();
    return run;
  }
};

// A cubic Bézier curve from the origin, so the term of the starting point drops out. At t = 1 only
// c is left.
Vec2 curve(Vec2 a, Vec2 b, Vec2 c, float t) {
  const float u = 1 - t;
  return a * (3 * u * u * t) + b * (3 * u * t * t) + c * (t * t * t);
}

// A straight way plus one parabola per jump. With 2 jumps, t = 0.25 is the middle of the first: 4
// * 0.5 * 0.5 = 1, the full height. At t = 1 the part is 0 again, so the node lands on `by`.
Vec2 jump(Vec2 by, float height, int jumps, float t) {
  const float part = std::fmod(t * float(jumps), 1.f);
  return by * t + Vec2{0, height * 4 * part * (1 - part)};
}
}  // namespace

namespace act {
Action moveBy(float seconds, Vec2 by) {
  return along(seconds, [by](Node&) { return [by](float t) { return by * t; }; }, [=] { return moveBy(seconds, by * -1); });
}

// The distance is measured when the move begins. Another move at its side adds to it, so the node
// then ends elsewhere than at `to`.
Action moveTo(float seconds, Vec2 to) {
  return along(seconds, [to](Node& node) { return [by = to - node.position()](float t) { return by * t; }; });
}

Action curveBy(float seconds, Vec2 a, Vec2 b, Vec2 by) {
  // The way back sees the control points from the far end and in the other order: with `by` (10,
  // 0), a (2, 5) and b (8, 5), it takes (-2, 5) and (-8, 5).
  return along(seconds, [=](Node&) { return [=](float t) { return curve(a, b, by, t); }; }, [=] { return curveBy(seconds, b - by, a - by, by * -1); });
}

Action curveTo(float seconds, Vec2 a, Vec2 b, Vec2 to) {
  // The points are given as positions and turned into offsets from where the node stands at the
  // beginning.
  return along(seconds, [=](Node& node) { return [=, from = node.position()](float t) { return curve(a - from, b - from, to - from, t); }; });
}

Action jumpBy(float seconds, Vec2 by, float height, int jumps) {
  return along(seconds, [=](Node&) { return [=](float t) { return jump(by, height, jumps, t); }; }, [=] { return jumpBy(seconds, by * -1, height, jumps); });
}

Action jumpTo(float seconds, Vec2 to, float height, int jumps) {
  return along(seconds, [=](Node& node) { return [=, by = to - node.position()](float t) { return jump(by, height, jumps, t); }; });
}

Action scaleTo(float seconds, float x, float y) {
  return planned<Tween>(seconds, [x, y](Node& node) -> Way {
    return [x, y, x0 = node.scaleX(), y0 = node.scaleY()](Node& node, float t) { node.setScale(x0 + (x - x0) * t, y0 + (y - y0) * t); };
  });
}

Action scaleTo(float seconds, float to) { return scaleTo(seconds, to, to); }

Action scaleBy(float seconds, float by) {
  return planned<Tween>(seconds, [by](Node& node) -> Way {
    // The factor grows evenly from 1: for 3 it is 2 at half the time. Its way back scales by a
    // third.
    return [by, x = node.scaleX(), y = node.scaleY()](Node& node, float t) { node.setScale(x * (1 + (by - 1) * t), y * (1 + (by - 1) * t)); };
  }, [=] { return scaleBy(seconds, 1 / by); });
}

Action rotateTo(float seconds, float degrees) {
  return planned<Tween>(seconds, [degrees](Node& node) -> Way {
    // From 350 to 10 it turns by 20, not by -340. The last step then sets 10 instead of 370.
    const float from = node.rotation(), by = std::remainder(degrees - from, 360.f);  // the shorter way round
    return [from, by, degrees](Node& node, float t) { node.setRotation(t >= 1 ? degrees : from + by * t); };
  });
}

Action rotateBy(float seconds, float degrees) {
  return planned<Tween>(seconds, [degrees](Node&) -> Way {
    // Turns by the difference since the last step, so that turns side by side add up.
    return [degrees, last = 0.f](Node& node, float t) mutable { node.setRotation(node.rotation() + degrees * (t - last)), last = t; };
  }, [=] { return rotateBy(seconds, -degrees); });
}

Action fadeTo(float seconds, int opacity) {
  return planned<Tween>(seconds, [opacity](Node& node) -> Way {
    // Clamped because an eased share may overshoot, and the value would not fit into a byte.
    return [opacity, from = int(node.opacity())](Node& node, float t) { node.setOpacity(uint8_t(std::clamp(from + (opacity - from) * t, 0.f, 255.f))); };
  });
}

// Starts from 0 whatever the node's opacity is; fadeOut likewise starts from 255.
Action fadeIn(float seconds) {
  return planned<Tween>(seconds, [](Node&) -> Way { return [](Node& node, float t) { node.setOpacity(uint8_t(std::clamp(255 * t, 0.f, 255.f))); }; }, [=] {
    return fadeOut(seconds);
  });
}

Action fadeOut(float seconds) {
  return planned<Tween>(seconds, [](Node&) -> Way {
    return [](Node& node, float t) { node.setOpacity(uint8_t(std::clamp(255 * (1 - t), 0.f, 255.f))); };
  }, [=] { return fadeIn(seconds); });
}

Action tintTo(float seconds, Color to) {
  return planned<Tween>(seconds, [to](Node& node) -> Way {
    return [to, from = node.color()](Node& node, float t) {
      const auto mix = [t](int a, int b) { return uint8_t(std::clamp(float(a) + float(b - a) * t, 0.f, 255.f)); };
      node.setColor({mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b)});
    };
  });
}

// The pattern takes the number of the picture, from 1 to `count`. The node must be an Image, or
// the cast throws when a picture is set.
Action pictures(const char* pattern, int count, float secondsEach) {
  std::vector<std::string> names;
  for (int i = 1; i <= count; i++) {
    char name[200];
    snprintf(name, sizeof name, pattern, i);
    names.push_back(name);
  }
  return planned<Tween>(float(count) * secondsEach, [names](Node&) -> Way {
    // `shown` begins as an index that no picture has, so the first step sets one.
    return [names, shown = names.size()](Node& node, float t) mutable {
      // With 4 pictures a share of 0.6 gives index 2, the third. At the end the product is 4,
      // which is held to 3.
      const size_t now = std::min(size_t(t * float(names.size())), names.size() - 1);
      if (now != shown) dynamic_cast<Image&>(node).setPicture(names[shown = now]);
    };
  });
}

Action blink(float seconds, int times) {
  return planned<Tween>(seconds, [times](Node&) -> Way {
    // Each blink is undrawn in its first half and drawn in its second; the end is always drawn. It
    // leaves visibility alone.
    return [times](Node& node, float t) { node.setDrawn(t >= 1 || std::fmod(t * float(times), 1.f) >= 0.5f); };
  }, [=] { return blink(seconds, times); });
}

Action delay(float seconds) {
  return planned<Tween>(seconds, [](Node&) -> Way { return [](Node&, float) {}; }, [=] { return delay(seconds); });
}

Action call(std::function<void()> f) {
  return planned<Instant>([f = std::move(f)](Node&) { f(); });
}

Action place(Vec2 at) {
  return planned<Instant>([at](Node& node) { node.setPosition(at); });
}

Action show() {
  return planned<Instant>([](Node& node) { node.setVisible(true); }, hide);
}

Action hide() {
  return planned<Instant>([](Node& node) { node.setVisible(false); }, show);
}

Action removeSelf() {
  return planned<Instant>([](Node& node) { node.remove(); });
}

Action sequence(std::vector<Action> inTurn) { return planned<Sequence>(std::move(inTurn)); }
Action together(std::vector<Action> atOnce) { return planned<Together>(std::move(atOnce)); }
// Held at 0, since a negative count would mean for ever.
Action repeat(Action what, int times) { return planned<Repeat>(std::move(what), std::max(times, 0)); }
Action forever(Action what) { return planned<Repeat>(std::move(what), -1); }

// At half the time, rate 2 gives 0.25 here and about 0.71 in easeOut.
Action easeIn(Action what, float rate) {
  return planned<Eased>(std::move(what), [rate](float t) { return std::pow(t, rate); });
}
Action easeOut(Action what, float rate) {
  return planned<Eased>(std::move(what), [rate](float t) { return std::pow(t, 1 / rate); });
}
Action sineIn(Action what) {
  return planned<Eased>(std::move(what), [](float t) { return 1 - std::cos(t * float(M_PI) / 2); });
}
Action sineOut(Action what) {
  return planned<Eased>(std::move(what), [](float t) { return std::sin(t * float(M_PI) / 2); });
}
Action sineInOut(Action what) {
  return planned<Eased>(std::move(what), [](float t) { return (1 - std::cos(t * float(M_PI))) / 2; });
}
Action expoOut(Action what) {
  // The formula alone would stop at about 0.999.
  return planned<Eased>(std::move(what), [](float t) { return t >= 1 ? 1 : 1 - std::pow(2.f, -10 * t); });
}
Action expoInOut(Action what) {
  return planned<Eased>(std::move(what), [](float t) {
    return t <= 0 ? 0 : t >= 1 ? 1 : t < 0.5f ? std::pow(2.f, 20 * t - 10) / 2 : 1 - std::pow(2.f, 10 - 20 * t) / 2;
  });
}
// Runs past the end and comes back: on a tween the share is about 1.09 at half the time.
Action backOut(Action what) {
  return planned<Eased>(std::move(what), [](float t) { return 1 + 2.70158f * std::pow(t - 1, 3.f) + 1.70158f * std::pow(t - 1, 2.f); });
}
}  // namespace act
