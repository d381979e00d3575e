#pragma once
#include <memory>
#include <vector>

#include "engine/Value.h"
#include "game/Tools/Callback.h"

/// What a signal calls, with the body of the message; the function may leave the body out.
using Slot = Callback<const Value&>;
class SigPairs;

/// An ordered list of functions that are all called when the signal is triggered.
class CSignal {
 public:
  /// Adds the function at the end, also if it stands there already. An owner's list, if given, keeps the connection.
  void connect(const Slot& slot, SigPairs* sigPairs = nullptr);
  void connect(const Slot& slot, SigPairs& sigPairs) { connect(slot, &sigPairs); }
  /// Calls the functions connected now, in order, except those that are disconnected before their turn.
  void trigger(const Value& body = {});
  /// Removes the first connection of that very function, if there is one.
  void disConnect(const Slot& slot) { disConnect(*funcs_, slot); }

 private:
  friend class SigPairs;
  struct Funcs {
    std::vector<Slot> slots;  // an empty slot is a removed one that a running trigger still counts
    int triggers = 0;
    void clean();
  };
  static void disConnect(Funcs& funcs, const Slot& slot);
  std::shared_ptr<Funcs> funcs_ = std::make_shared<Funcs>();  // outlives a signal that goes while it triggers
};

/// The connections of one owner; they end with it at the latest.
class SigPairs {
 public:
  SigPairs() = default;
  SigPairs(const SigPairs&) = delete;
  ~SigPairs() { disConnect(); }
  /// Disconnects them all and forgets them.
  void disConnect();

  // For an owner that comes and goes:
  /// Has the connections made so far come back with every `resume`.
  void keep() { kept_ = pairs_.size(); }
  /// Disconnects them all and forgets those that `keep` didn't name.
  void pause();
  void resume();

 private:
  friend class CSignal;
  struct Pair {
    std::weak_ptr<CSignal::Funcs> sig;
    Slot slot;
  };
  std::vector<Pair> pairs_;
  size_t kept_ = 0;
};

namespace qel {
/// The position of the first equal element counted from 1, or -1.
template <class List, class T> int elementPosInTable(const List& list, const T& value) {
  int position = 0;
  for (auto& element : list) {
    ++position;
    if (element == value) return position;
  }
  return -1;
}
}  // namespace qel
