#pragma once
#include "engine/Node.h"

/// Puts the red cross on the upper right corner of a window that has a ground but no cross yet. A press does what a touch on the
/// mask does.
void addCross(Node& window, const Ref<Node>& mask);
