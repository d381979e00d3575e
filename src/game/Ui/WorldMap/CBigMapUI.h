#pragma once
#include "game/Tools/EffectLoader.h"
#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/WorldMap/PhaseClock.h"
#include "layouts/ui/worldMap/WW_ALL_UI.h"

namespace qel::ui {
/// What lies over the world map: the phase of war or mines with its countdown, how many cities each country holds, the two
/// views, ways to chat, invitations and rankings, and the way out.
class CBigMapUI : public Screen<Layer, config::ui::worldMap::WW_ALL_UI> {
 public:
  CBigMapUI();
  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// Shows what the records have.
  void DoData();
  void refreshRedPoints();

 private:
  void choose(bool gold);
  void countCities();
  void openScreen(std::string_view name, const Value& args = {});

  bool gold_;
  PhaseClock war_, mine_;
  EffectHandle chosen_;
};
}  // namespace qel::ui
