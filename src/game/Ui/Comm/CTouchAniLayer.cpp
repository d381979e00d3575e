/*
 * Places the panel at the given point and runs one action on it; the default shrinks it for half a
 * second, then removes the layer.
 */
#include "game/Ui/Comm/CTouchAniLayer.h"

namespace qel::ui {
Ref<CTouchAniLayer> CTouchAniLayer::create(Node& parent, Vec2 at, std::optional<Action> action) {
  return parent.add(make<CTouchAniLayer>(at, std::move(action)));
}

CTouchAniLayer::CTouchAniLayer(Vec2 at, std::optional<Action> action) {
  ui.bkgPanel->setPosition(at);
  if (!action) action = act::sequence({act::scaleTo(0.5f, 0), act::call([this] { remove(); })});
  ui.bkgPanel->run(*action);
}
}  // namespace qel::ui
