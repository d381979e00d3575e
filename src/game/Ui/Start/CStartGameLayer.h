#pragma once
#include "game/Ui/Load/SparkBar.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/Login_UpdateCheck_Layer.h"

namespace qel::ui {
/// The boot screen, first of the login scene: checks for updates, makes the services and reads figures ahead, once a run.
/// Then, and at once on every later visit, it opens the screen on which the players of this channel sign in.
class CStartGameLayer : public Screen<Layer, config::ui::Login::Login_UpdateCheck_Layer> {
 public:
  static std::unique_ptr<Scene> createScene();
  CStartGameLayer();
  void enterTransitionFinish() override;

 private:
  void checkUpdate(int attempt);
  void downLoadingCallBack(int percent, const Value& size);
  void showTip();
  void doAfterUpdate();
  /// `type` is a member of EnterLoginSceneType, or 0 on the first visit.
  void openNext(int type);
  void loginPelmo();

  SparkBar bar_;
  double tipSince_ = 0;
};
}  // namespace qel::ui
