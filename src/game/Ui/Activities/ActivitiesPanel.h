#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "layouts/layers/activities_world.h"

namespace qel::ui {
/// The hours of the world map, and the way there. No tab leads here.
class ActivitiesPanel : public Screen<Layer, config::layers::activities_world> {
 public:
  explicit ActivitiesPanel(ActivityWindow& window) : window_(window) {}
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  ActivityWindow& window_;
};
}  // namespace qel::ui
