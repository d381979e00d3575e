#pragma once
#include "engine/Log.h"
#include "engine/widgets/Text.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/popWndTest.h"

namespace qel::ui {
/// A scene for developers with a line of text, to go to and come back from.
class CTestSceneLayer : public Screen<Layer, config::layers::popWndTest> {
 public:
  static std::unique_ptr<Scene> createScene() { return sceneOf<CTestSceneLayer>(); }
  CTestSceneLayer() { ui.bkgPanel.bkg->add(::make<Text>("I am a newnew scene...."))->setPositionFraction({0.5f, 0.5f}); }
  void OnBtnClick(Button& sender) override {
    if (ui.bkgPanel.bkg.closeBtn == &sender) Director::get().pop();
    else cclog("CTestSceneLayer");
  }
};
}  // namespace qel::ui
