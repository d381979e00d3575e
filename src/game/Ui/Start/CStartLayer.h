#pragma once
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/startLayer.h"

namespace qel::ui {
/// A start screen for developers, which nothing in the game opens: logs in again and leads straight to single scenes.
class CStartLayer : public Screen<Layer, config::layers::startLayer> {
 public:
  static std::unique_ptr<Scene> createScene() { return sceneOf<CStartLayer>(); }
  CStartLayer();
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
