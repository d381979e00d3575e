#pragma once
#include "engine/Node.h"

/// Draws a node and all below it in grey, or normally again.
void setGrey(Node& top, bool grey);
