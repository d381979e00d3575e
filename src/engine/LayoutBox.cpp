#include "engine/LayoutBox.h"

#include "engine/Node.h"

void arrange(Node& root) {
  if (!root.needsLayout) return;
  root.needsLayout = false;
  for (auto& child : root.children()) arrange(*child);
}
