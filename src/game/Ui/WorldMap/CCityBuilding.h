#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/gvgCombatCityBuilding.h"

namespace qel::ui {
/// A war city that its country develops with ore: its level, and eight buildings that strengthen it in battle.
class CCityBuilding : public Screen<Layer, config::ui::gvgCombat::gvgCombatCityBuilding> {
 public:
  explicit CCityBuilding(int64_t cityId);
  void OnBtnClick(Button& sender) override;

  /// The city as the last answer told of it.
  static std::shared_ptr<data::CCountryCityData> city(int64_t cityId);

 private:
  void DoData();
  void refresh();
  void refreshBuilding();

  const int64_t cityId_;
};
}  // namespace qel::ui
