#pragma once
#include "engine/Node.h"

/// Puts the red cross on the upper right corner of a window that has a ground but no cross yet.
void addCross(Node& window, std::function<void()> close);
/// A press on it does what a touch on the mask does.
inline void addCross(Node& window, const Ref<Node>& mask) {
  addCross(window, [mask] { mask->onTouch(TouchPhase::Ended, {}); });
}
