#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_dead_Layer.h"

namespace qel::ui {
/// Tells the player who beat his soldier, and counts down until it is back. He can watch the duel.
class CGVGBeKilled : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_dead_Layer> {
 public:
  /// {`type`: a member of `GVG::DeadType`, `winUserId`, `record` of the duel}
  explicit CGVGBeKilled(const Value& death);
  void OnBtnClick(Button& sender) override;

 private:
  const Value data_;
};
}  // namespace qel::ui
