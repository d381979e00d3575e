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

Node* findBelow(const Node& top, bool (*fits)(const Node&)) {
  for (auto& child : top.children()) {
    if (fits(*child)) return child.get();
    if (Node* found = findBelow(*child, fits)) return found;
  }
  return nullptr;
}
}  // namespace

void addCross(Node& window, const Ref<Node>& mask) {
  Node* ground = findBelow(window, isGround);
  if (!ground || findBelow(window, isCross)) return;
  if (ground->parent() != &window && ground->parent()->size() == ground->size()) ground = ground->parent();  // what the window holds lies there
  auto cross = make<Button>("close");
  cross->setSize({46, 46});
  cross->box().at = LayoutBox::Spot{{1, 1}, {14, 14}};
  cross->onClick([mask] { mask->onTouch(TouchPhase::Ended, {}); });
  ground->add(std::move(cross), 1, "cross");
}
