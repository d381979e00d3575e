#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "layouts/layers/activities_eat.h"

namespace qel::ui {
/// Stamina at noon and in the evening, once each.
class HpAwardView : public Screen<Layer, config::layers::activities_eat> {
 public:
  explicit HpAwardView(ActivityWindow& window);
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void show();
  std::optional<bool> canGain_;  // whether this meal is still to be had, as the server said
  bool ready_ = false;
};
}  // namespace qel::ui
