/*
 * Hangs a close button on the first panel with a window or dialog look that a depth-first search
 * finds below the window. A window without such a panel, or with a close button anywhere in it,
 * even a hidden one, stays as it is.
 */
#include "game/Tools/Cross.h"

#include "engine/LayoutBox.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"

namespace {
bool isGround(const Node& node) {
  const auto* panel = dynamic_cast<const Panel*>(&node);
  return panel && (panel->look() == "window" || panel->look() == "dialog");
}

bool isCross(const Node& node) {
  const auto* button = dynamic_cast<const Button*>(&node);
  return button && button->look() == "close";
}

// A child is tested before what lies below it. Unless `hiddenToo` is set, a hidden child is passed
// over with its whole subtree, even if something in there is marked visible.
Node* findBelow(const Node& top, bool (*fits)(const Node&), bool hiddenToo) {
  for (auto& child : top.children()) {
    if (!hiddenToo && !child->visible()) continue;
    if (fits(*child)) return child.get();
    if (Node* found = findBelow(*child, fits, hiddenToo)) return found;
  }
  return nullptr;
}
}  // namespace

void addCross(Node& window, std::function<void()> close) {
  Node* ground = findBelow(window, isGround, false);  // side panels wait out of sight
  if (!ground) ground = findBelow(window, isGround, true);
  if (!ground || findBelow(window, isCross, true)) return;
  if (ground->parent() != &window && ground->parent()->size() == ground->size()) ground = ground->parent();  // what the window holds lies there
  auto cross = make<Button>("close");
  cross->setSize({46, 46});
  cross->box().at = LayoutBox::Spot{{1, 1}, {14, 14}};
  cross->onClick(std::move(close));
  ground->add(std::move(cross), 1, "closeCross");
}
