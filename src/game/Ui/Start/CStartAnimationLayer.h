#pragma once
#include "engine/widgets/Video.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/startAnimation.h"

namespace qel::ui {
/// The opening film, shown once on each device. A button jumps to its last part.
class CStartAnimationLayer : public Screen<Layer, config::ui::Login::startAnimation> {
 public:
  static constexpr char kFilm[] = "qel_cg.mp4";
  CStartAnimationLayer();
  void OnBtnClick(Button& sender) override;

 private:
  void ToStartGame();
  Ref<Video> film_;
};
}  // namespace qel::ui
