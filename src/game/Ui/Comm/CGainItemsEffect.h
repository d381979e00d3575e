#pragma once
#include "engine/Node.h"

namespace qel::ui {
/// Lets pictures of a resource fly from where it was collected to its counter in the header bar.
struct CGainItemsEffect {
  enum Kind { Copper = 1, Wood, Ingots };
  /// From a point of the parent, a screen that has the bar in it; nothing flies without a bar.
  static void createSysEffect(Node& parent, Vec2 start, int kind);
};
}  // namespace qel::ui
