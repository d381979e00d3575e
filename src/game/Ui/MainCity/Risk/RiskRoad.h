#pragma once
#include <vector>

#include "engine/Node.h"

namespace qel::ui {
/// Draws a chapter's road below its stages.
void drawRoad(Node& below, const std::vector<Vec2>& stages);
}  // namespace qel::ui
