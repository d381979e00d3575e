#pragma once
#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "game/Tools/Callback.h"

/// Something the frame updater calls: a function (frame, nowMs) of the number of its earlier calls and the server time.
/// It may leave out the frame or both. Copies stand for the same one; keep one to cancel it.
class Ticker {
 public:
  struct Time {
    template <std::same_as<int64_t> T> operator T() const;
  };  // a single argument must take the time whole

  /// Nothing; cancelling it does no harm.
  Ticker() = default;
  template <class F> requires(std::is_invocable_v<F&> || std::is_invocable_v<F&, Time> || std::is_invocable_v<F&, int, int64_t>)
  Ticker(F f) : state_(std::make_shared<State>(State{std::move(f)})) {}
  explicit operator bool() const { return state_ != nullptr; }
  bool operator==(const Ticker&) const = default;

 private:
  friend class CUpdater;
  friend class Updating;
  struct State {
    Callback<int, int64_t> update;
    unsigned removals = 0;  // registrations made before the last removal are dead
  };
  std::shared_ptr<State> state_;
};

/// Base of objects that tick as a whole: give `*this` to the updater. What is registered of them ends with them.
class Updating {
 public:
  /// Called by the updater with the number of earlier calls and the server time in milliseconds.
  virtual void update(int frame, int64_t nowMs) = 0;
  operator const Ticker&() const { return ticker_; }

 protected:
  Updating() = default;
  Updating(const Updating&) = delete;
  ~Updating() { ++ticker_.state_->removals; }

 private:
  Ticker ticker_{[this](int frame, int64_t nowMs) { update(frame, nowMs); }};
};

/// The one frame driver of the game's own logic: each pass calls what is registered, in order.
/// Periods are counted in passes. What is registered during a pass gets its first call in that pass.
class CUpdater {
 public:
  /// Passes run so far.
  int frame = 0;

  /// Calls it in every pass; all earlier registrations of it are cancelled.
  Ticker always(const Ticker& obj);
  /// Calls it once, in the n + 1st pass. Like the following it returns a ticker that cancels this registration alone.
  Ticker once(const Ticker& obj, double n = 0);
  /// Calls it in the first pass and every n passes after.
  Ticker continue_(const Ticker& obj, double n = 1);
  /// Calls it in the n-th pass and every n passes after, `times` times if given.
  Ticker counter(const Ticker& obj, double n = 1, std::optional<double> times = {});
  /// As `counter` without a limit.
  Ticker counterAlways(const Ticker& obj, double n = 1) { return counter(obj, n); }
  /// As `counterAlways` with the period in seconds of 45 passes.
  void Tick(const Ticker& obj, double seconds);
  /// Cancels everything registered of it, at once.
  Ticker remove(const Ticker& obj);
  /// Drops every registration.
  void clear();

  /// Remainder and floored quotient; 0 and 0 unless both numbers are above 0.
  static std::pair<double, double> mod(double a, double b);
  /// The passes that stand for one second wherever callers convert seconds.
  static int framePerSec();

  /// Calls all that is due; the frame loop does this once a frame.
  void pass();

 private:
  struct Entry {
    Ticker obj, wrapper;  // the same one unless timed
    unsigned objRemovals, wrapperRemovals;
    int period, phase;    // due when frame % period == phase; period 0: once, from frame `phase` on
    int calls;            // calls left; below 0: no limit
    int frame = 0;
    bool live() const;
  };
  Ticker add(const Ticker& obj, Ticker wrapper, int period, int phase, int calls);
  std::vector<Entry> entries_;
};

namespace qel {
inline std::shared_ptr<CUpdater> updater;
}
