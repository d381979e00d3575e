#pragma once
#include <array>

#include "game/Data/CTreasure.h"
#include "game/config/EntityName.h"
#include "layouts/parts/operationMenu.h"
#include "layouts/parts/upgradingMenu.h"

namespace qel::ui {
class CMainCityLayer;

/// The menu over a tapped building: upgrade and enter, or what can be done about a running upgrade.
class CMainCityBuildPad {
 public:
  explicit CMainCityBuildPad(CMainCityLayer& layer);
  /// Whether a building has a menu.
  bool support(int64_t entId) const;
  /// Shows the menu of a building that has one.
  void show(int64_t entId);
  void hide();
  bool isShow() const { return showing; }
  /// Whether a thing of the bag speeds up the upgrade of that building.
  static bool isRightCard(const data::CTreasure& thing, int64_t entId);
  /// A button of the city was pressed; it may be one of the menu.
  void onButton(const Button& sender);

  void onBtnUpgrade();
  void onBtnEnter();
  void onBtnCancelUpgrade();
  void onBtnFinishUpgrade();
  void onBtnItemFinishUpgrade();

  int64_t entId = 0;
  const std::array<int64_t, 7> supportEntIds{
      config::EntityName::shuyuan,   config::EntityName::shichang,   config::EntityName::famuchang, config::EntityName::guanfu,
      config::EntityName::jiaochang, config::EntityName::tiejiangpu, config::EntityName::heishi};

 private:
  void updateView();

  CMainCityLayer& layer_;
  config::parts::operationMenu menuOpPanel;
  config::parts::upgradingMenu menuLvPanel;
  bool showing = false;
};
}  // namespace qel::ui
