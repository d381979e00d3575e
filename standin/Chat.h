#pragma once
#include "Player.h"

/// Has somebody say something to him, which is in the chat's history from then on: in "world", "country", "guild" or "item".
void speak(Player& me, const Value& who, const std::string& channel, const std::string& words);
/// Has something announced to all.
void announce(Player& me, const std::string& words);
