#pragma once
#include <string>

#include "Player.h"

/// The game itself writes to him, with things to take out: [itemId, itemNum].
void sendGift(Player& me, const std::string& title, const std::string& content, const Value& awards);
