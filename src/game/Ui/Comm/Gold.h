#pragma once
#include <cstdint>

#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// True if the player has that many ingots; if not, he is asked whether he wants to recharge, and comes to the window for it.
bool hasGold(Layer& asker, int64_t price);
}  // namespace qel::ui
