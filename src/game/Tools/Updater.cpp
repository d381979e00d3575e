/*
 * Keeps every registration in one list and calls the due ones in order, once a pass. Cancelling
 * doesn't touch the list: it raises a count in the shared ticker state, and entries that remember
 * an older count are dead. The dead are deleted at the end of a pass. The ways to register differ
 * only in the period, phase and number of calls they hand to add().
 */
#include "game/Tools/Updater.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "game/Tools/Tools.h"

namespace {
constexpr int kNoLimit = -1;

/// A count of passes: not below the least, rounded down.
int passes(double n, int least) { return n > least ? int(std::min(n, 1e9)) : least; }
}  // namespace

bool CUpdater::Entry::live() const { return calls != 0 && obj.state_->removals == objRemovals && wrapper.state_->removals == wrapperRemovals; }

// An empty wrapper gets a state of its own, so that removing it ends this registration and leaves
// others of `obj` alone. The removal counts are noted as they stand now, so something removed
// earlier can be registered again.
Ticker CUpdater::add(const Ticker& obj, Ticker wrapper, int period, int phase, int calls) {
  if (!obj) throw std::invalid_argument("the updater was given nothing to call");
  if (!wrapper) wrapper.state_ = std::make_shared<Ticker::State>();
  entries_.push_back({obj, wrapper, obj.state_->removals, wrapper.state_->removals, period, phase, calls});
  return wrapper;
}

Ticker CUpdater::always(const Ticker& obj) {
  remove(obj);
  return add(obj, obj, 1, 0, kNoLimit);
}

Ticker CUpdater::once(const Ticker& obj, double n) { return add(obj, {}, 0, passes(n, 0), 1); }

Ticker CUpdater::continue_(const Ticker& obj, double n) { return add(obj, {}, passes(n, 1), 0, kNoLimit); }

// With n = 3 the period is 3 and the phase 2: the entry is due at counts 2, 5 and 8, which are its
// 3rd, 6th and 9th passes. A limit of 2.5 becomes 3 calls, and one of 0 still gives 1.
Ticker CUpdater::counter(const Ticker& obj, double n, std::optional<double> times) {
  const int period = passes(n, 1);
  return add(obj, {}, period, period - 1, times ? passes(std::ceil(*times), 1) : kNoLimit);
}

void CUpdater::Tick(const Ticker& obj, double seconds) { counterAlways(obj, std::ceil(seconds * CC_ANIMATION_INTERVAL)); }

Ticker CUpdater::remove(const Ticker& obj) {
  if (obj) ++obj.state_->removals;
  return obj;
}

// Entries are only marked here, so an update may call this while pass() walks the list.
void CUpdater::clear() {
  for (auto& entry : entries_) entry.calls = 0;
}

std::pair<double, double> CUpdater::mod(double a, double b) {
  if (!(a > 0 && b > 0)) return {0, 0};
  const double quotient = std::floor(a / b);
  return {a - quotient * b, quotient};
}

int CUpdater::framePerSec() { return CC_ANIMATION_INTERVAL * 8 / 10; }

void CUpdater::pass() {
  const int64_t now = qel::Tools ? qel::Tools->getTime() : deviceTime();
  for (size_t i = 0; i < entries_.size(); ++i) {  // calls may add entries: no reference outlives them
    auto& entry = entries_[i];
    if (!entry.live()) continue;
    const int count = entry.frame++;
    // A one-time entry with phase 2 skips counts 0 and 1 and is called at 2; its single call is
    // then used up.
    if (entry.period ? count % entry.period != entry.phase : count < entry.phase) continue;
    // Must come before the call, after which `entry` may refer to moved storage.
    if (entry.calls > 0) --entry.calls;
    const auto& update = entry.obj.state_->update;  // stays: entries are deleted below only
    guarded("an update", [&] { update(count, now); });
  }
  std::erase_if(entries_, [](auto& entry) { return !entry.live(); });
  ++frame;
}
