#include "game/Tools/ServerClock.h"

#include "engine/Clock.h"

void ServerClock::setServerTime(int64_t ms) { deltaTime_ = ms - deviceTime(); }
int64_t ServerClock::getTime() const { return deltaTime_ + deviceTime(); }
