#pragma once
#include "layouts/parts/nobleBar.h"

namespace qel::ui {
/// Noble levels count from 1; 0 is a player who hasn't recharged.
int64_t maxNobleLevel();

/// Shows the player's noble level and how far the next one is. `noble` is written before the number of the next level.
void showNobleBar(const config::parts::nobleBar& bar, const char* noble);
/// True while a gift of a level that he has reached waits to be claimed.
bool nobleGiftWaits();
}  // namespace qel::ui
