#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_readyFor_Army_CaptainLayer.h"

namespace qel::ui::army {
/// An official sends armies of his country to his side of a war.
class CAddArmy : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_readyFor_Army_CaptainLayer> {
 public:
  /// Both are lists {npcId, name, num, power}: what is still free, and what fights there already.
  CAddArmy(int64_t cityId, const Value::List& armyData, const Value::List& allocated);
  void OnBtnClick(Button& sender) override;

 private:
  void change(size_t row, int64_t by);
  Value getSetingArmys() const;

  const int64_t cityId_;
  const Value::List armyData_;
  std::vector<int64_t> currs_, total_;
};
}  // namespace qel::ui::army
