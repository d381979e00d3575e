#pragma once
#include "engine/Node.h"

/// Whether a finger at that place of the screen would touch this node or what is in it, if these take touches: nothing in front does.
bool reaches(Vec2 world, const Node& node);
