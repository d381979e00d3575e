#pragma once
#include "engine/Life.h"
#include "engine/Value.h"

/// What the friends circle tells by itself: comments on the player's posts go into the data cache, and what he has achieved is offered
/// to be posted, at once or after the fight that it came from.
class PostIntake {
 public:
  PostIntake();
  /// Drops what waits: another player logs in.
  void forget() { waiting_.clear(); }

 private:
  void offer(const Value& event);
  Value::List waiting_;  // for the end of a fight
  Life life_;
};
