/*
 * Calls connected functions in order, even while they connect or disconnect others. A removal only
 * empties its slot, so the positions hold until the last running trigger ends and erases the empty
 * ones. Owners hold signals weakly, so either may go first.
 */
#include "game/Tools/Signal.h"

#include "engine/Log.h"

void CSignal::Funcs::clean() {
  if (triggers == 0) std::erase(slots, Slot());
}

void CSignal::connect(const Slot& slot, SigPairs* sigPairs) {
  if (!slot) return;
  funcs_->slots.push_back(slot);
  if (sigPairs) sigPairs->pairs_.push_back({funcs_, slot});
}

void CSignal::disConnect(Funcs& funcs, const Slot& slot) {
  const int position = slot ? qel::elementPosInTable(funcs.slots, slot) : -1;
  if (position < 0) return;
  // Positions count from 1.
  funcs.slots[size_t(position) - 1] = {};
  funcs.clean();
}

void CSignal::trigger(const Value& body) {
  struct Running {
    std::shared_ptr<Funcs> funcs;
    explicit Running(std::shared_ptr<Funcs> f) : funcs(std::move(f)) { ++funcs->triggers; }
    ~Running() {
      --funcs->triggers;
      funcs->clean();
    }
  } running(funcs_);
  auto& slots = running.funcs->slots;
  // The count is taken beforehand, so a function connected during this trigger waits for the next
  // one.
  for (size_t i = 0, count = slots.size(); i < count; ++i)
    if (const Slot slot = slots[i]) guarded("a slot", [&] { slot(body); });  // a copy: it may disconnect itself
}

void SigPairs::pause() {
  auto pairs = pairs_;
  disConnect();
  pairs.resize(std::min(kept_, pairs.size()));
  pairs_ = std::move(pairs);
}

// Needs a `pause` before it; live connections would be added a second time.
void SigPairs::resume() {
  for (auto& pair : pairs_)
    if (auto funcs = pair.sig.lock()) funcs->slots.push_back(pair.slot);
}

void SigPairs::disConnect() {
  for (auto& pair : std::exchange(pairs_, {}))
    if (auto funcs = pair.sig.lock()) CSignal::disConnect(*funcs, pair.slot);
}
