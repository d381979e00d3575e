#pragma once
#include <string>

#include "engine/Node.h"
#include "engine/Value.h"

/// Lines about what the player has gained fall away where a window lists the same. They don't lie on a window that tells other news,
/// nor on a question or a fight.
namespace qel::ui {
/// Said by a window that lists what has come, or for a part of it: lines about that fall away. Later ones wait as long as it is on top.
void tellsGains(Node& shown);
/// Said by one that has other news: lines wait as long as it is on top.
void delaysGains(Node& shown);
/// Said for a part that lists what can be taken there: no line tells of it while the player does so.
void offersGains(Node& shown);
/// Shows a line for each thing as soon as nothing is in the way; the arguments are those of `data::hooks::itemsGained`.
void showGains(const std::string& tipsType, const Value& list);
/// Whether a question waits for its answer.
bool isAsking();
}  // namespace qel::ui
