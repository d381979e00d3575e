#pragma once
#include <memory>

#include "game/Ui/UiBase/Windows.h"
#include "game/Ui/War/CCommander.h"
#include "layouts/ui/combat/combatMain.h"

namespace qel::ui {
/// The battlefield on which a recorded combat is replayed: the map, both sides' panels, the round, and buttons to skip and to speed up.
class CCombat : public Screen<Layer, config::ui::combat::combatMain> {
 public:
  /// `replay`: it was just seen to its end, so it can be skipped at once.
  explicit CCombat(bool replay = false);

  void refreshRound(int64_t round) { ui.UIPanel.topPanel.roundPanel.bkg.num->setText(std::to_string(round)); }
  /// Sets up the button that skips the replay; some first wins have to be watched for a while.
  void refreshJumpFighting(bool everWon);

  /// The replay, from the end of the scene's entry on.
  CCommander* commander() const { return commander_.get(); }

  // For the replay
  Node& map() { return *ui.mapScrollView.field.land.map; }
  const auto& heroPanel() const { return ui.UIPanel.heroPanel; }
  SidePanel sidePanel(bool attackers) const;
  float mapScale() const { return ui.mapScrollView.field.land->scaleX(); }
  /// The height at which the bars of both sides begin.
  float barsAt() const { return ui.UIPanel.topPanel->worldBox().y; }
  /// Puts up the city wall of a side.
  const config::parts::fightingWall& showWall(bool attackers);
  /// Shows another part of the field: shares of the way from its upper left corner.
  void scrollMap(Vec2 percent, float seconds) { ui.mapScrollView->scrollTo(percent, seconds); }

  void OnBtnClick(Button& sender) override;
  void enter() override;
  void enterTransitionFinish() override;
  void exit() override;
  void onLayout() override;

 private:
  void chooseMap();
  void updateSpeed(int speed);
  void countDown(int seconds);

  const bool isReplayState_;
  std::unique_ptr<CCommander> commander_;
};
}  // namespace qel::ui
