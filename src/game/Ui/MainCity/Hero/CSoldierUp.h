#pragma once
#include "game/Data/CHeroSets.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/Hero_soldierUP_Layer.h"

namespace qel::ui {
/// The armies of a hero's line: a basic one is turned into one of two better kinds, which then rises level by level.
class CSoldierUp : public Screen<PopWnd, config::ui::Hero::Hero_soldierUP_Layer> {
 public:
  explicit CSoldierUp(int64_t heroId);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  void refreshArmy(const data::CHeroInfo& hero, const Row& own);
  void showCost(const Row& army);
  /// Does it if the bag has what the army asks for; else the shop opens first.
  void whenPaid(const Row& army, std::function<void()> then);
  void LevelHeroArmy(int64_t nextArmyId);
  void jinjieClick();

  const int64_t heroId_;
  int selectIndex = 1;  // the army looked at, 1 to 3
};
}  // namespace qel::ui
