#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/WorldMap/PhaseClock.h"
#include "layouts/ui/worldMap/WW_ALL_fiefUI_Layer.h"

namespace qel::ui {
/// What lies over the fiefs of a city: how many challenges are left, where its silver went, when the fiefs open or close, and the
/// way to the battle reports and back.
class CFiefUILayer : public Screen<Layer, config::ui::worldMap::WW_ALL_fiefUI_Layer> {
 public:
  CFiefUILayer(int64_t cityId, Layer& map);
  void enter() override { phase_.refresh(); }
  void OnBtnClick(Button& sender) override;

 private:
  /// Takes a whole answer, or the counts after a challenge.
  void DoData(const Value& data);
  void refreshUI();
  void setChallengeNum();

  Layer& map_;
  Value data_ = Value::table();
  PhaseClock phase_;
};
}  // namespace qel::ui
