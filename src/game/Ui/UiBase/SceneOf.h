#pragma once
#include <utility>

#include "game/Tools/NodeTools.h"

namespace qel {
/// A scene that holds one new screen: `Director::get().replace(sceneOf<CHealthTipsLayer>())`.
template <class T, class... Args> std::unique_ptr<Scene> sceneOf(Args&&... args) {
  auto scene = NodeTools::createScene();
  scene->add(make<T>(std::forward<Args>(args)...));
  return scene;
}
}  // namespace qel
