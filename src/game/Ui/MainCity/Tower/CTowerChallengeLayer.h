#pragma once
#include <array>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/PVEtower_inside_Layer.h"

namespace qel::ui {
class CConfirmDialog;
class CTowerLayer;

/// Inside the tower: the next three floors with their guards, what is left of the climb, and its fights.
class CTowerChallengeLayer : public Screen<Layer, config::ui::City::PVEtower_inside_Layer> {
 public:
  explicit CTowerChallengeLayer(CTowerLayer& layer);

  /// Shows it in place of the tower's outside, or the other way round.
  void turnOnOff(bool on);
  void updateViewInsideTowerInfo();
  void updateViewInsideToken();
  /// The floor to be fought next.
  int64_t challenging() const;
  void showTowerEndWnd();
  /// Ends the climb; the button that asks for it waits for the answer.
  void doEscape(const Ref<Button>& button);

  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

  const Ref<CTowerLayer> layer;

 private:
  void updateViewInsideStageInfo();
  void doChallenge();
  bool everWon() const;
  void lockFight(bool locked);
  void checkFailed();

  Ref<CConfirmDialog> escapeDialog;
  std::array<int64_t, 3> shown_{};  // the floors whose guards stand there
};
}  // namespace qel::ui
