#pragma once
#include <optional>

#include "engine/Geometry.h"

class Node;

/// How a node is placed by its surroundings and places its own children.
struct LayoutBox {
  std::optional<Vec2> share;  // position as a share of the parent's size
};

/// Lays out what asked for it at and below this node.
void arrange(Node& root);
