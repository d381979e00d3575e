#pragma once
#include <string>

#include "engine/Node.h"
#include "engine/Value.h"

/// Lines about what the player has gained don't lie on a window that tells the same, nor on a question or a fight.
namespace qel::ui {
/// Said by a screen, or for a part of it, whenever it shows what was gained: lines about that fall away. As long as it is in view, others wait.
void tellsGains(Node& shown);
/// Shows a line for each thing as soon as nothing is in the way; the arguments are those of `data::hooks::itemsGained`.
void showGains(const std::string& tipsType, const Value& list);
/// Whether a question waits for its answer.
bool isAsking();
}  // namespace qel::ui
