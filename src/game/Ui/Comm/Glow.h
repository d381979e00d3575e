#pragma once
#include "engine/Node.h"

namespace qel::ui {
/// Puts a ring of light around a cell that waits to be taken, or takes it off.
void setGlow(Node& cell, bool on, float scale = 1);
}  // namespace qel::ui
