#pragma once
#include <string>
#include <vector>

#include "game/Net/MessageHandler.h"

namespace qel::ui {
/// What something costs, and what the player has of it.
struct Need {
  int64_t entId = 0, have = 0, need = 1;
};

/// The `onError` of a request that costs these: if it was refused for want of something, it shows where the first that is
/// short can be had. `from` is the class name of the screen that asks.
MessageHandler::Function shortage(std::vector<Need> needs, std::string from);
}  // namespace qel::ui
