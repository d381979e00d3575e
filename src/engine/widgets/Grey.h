#pragma once
#include "engine/Node.h"

/// Draws a node and all below it in grey, or normally again. Buttons of the skin look as they do while disabled, but still answer.
void setGrey(Node& top, bool grey);
