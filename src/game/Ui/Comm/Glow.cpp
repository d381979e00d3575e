#include "game/Ui/Comm/Glow.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/NodeTools.h"

namespace qel::ui {
void setGlow(Node& cell, bool on, float scale) {
  constexpr char kName[] = "glowRing", kEffect[] = "effect_plist/UI_huanraoguang";
  Node* ring = cell.child(kName);
  if (ring && !on) ring->remove();
  if (ring || !on) return;
  const auto added = cell.add(NodeTools::getAnimation(std::string(kEffect) + ".json", std::string(kEffect) + ".atlas", "fire"), 1, kName);
  added->setPositionFraction({0.5f, 0.5f});
  added->setScale(scale);
}
}  // namespace qel::ui
