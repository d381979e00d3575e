#pragma once
#include <utility>

#include "game/Tools/NodeTools.h"
#include "game/Tools/SoundService.h"

namespace qel {
/// A scene that holds one new screen: `Director::get().replace(sceneOf<CHealthTipsLayer>())`.
template <class T, class... Args> std::unique_ptr<Scene> sceneOf(Args&&... args) {
  auto scene = NodeTools::createScene();
  scene->add(make<T>(std::forward<Args>(args)...));
  return scene;
}

/// Plays while its scene is the running one.
struct SceneMusic : Node {
  const char* key;
  explicit SceneMusic(const char* key) : key(key) {}
  void play() const {
    if (soundLoader) soundLoader->playByKey(key, true);
  }
  void onNodeEvent(NodeEvent event) override {
    Node::onNodeEvent(event);
    if (event == NodeEvent::Enter) play();
    if (event == NodeEvent::Exit && soundLoader) soundLoader->stopMusic();
  }
};

/// Brings the running scene's music back after a window had its own.
inline void playSceneMusic() {
  if (const auto scene = Director::get().running())
    for (auto& node : scene->children())
      if (const auto music = dynamic_cast<SceneMusic*>(node.get())) music->play();
}

/// The same with music that plays while the scene is the running one; `key` is that of the sound service.
template <class T, class... Args> std::unique_ptr<Scene> sceneWithMusic(const char* key, Args&&... args) {
  auto scene = sceneOf<T>(std::forward<Args>(args)...);
  scene->add(make<SceneMusic>(key));
  return scene;
}
}  // namespace qel
