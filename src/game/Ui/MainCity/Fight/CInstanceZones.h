#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/daily/Daily_Layer.h"

namespace qel::ui {
/// The daily instances that are open, a card each.
class CInstanceZones : public Screen<LayerWithTopPanel, config::ui::daily::Daily_Layer> {
 public:
  CInstanceZones();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void request();
  /// An arrow for each side on which there is more.
  void showArrows();
};
}  // namespace qel::ui
