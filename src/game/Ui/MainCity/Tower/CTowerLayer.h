#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/PVEtower.h"

namespace qel::ui {
class CTowerChallengeLayer;

/// The tower from outside: what is left of the day's climbs, and the start of one. It keeps the tower's state, also for the inside.
class CTowerLayer : public Screen<HideMainUILayer, config::ui::City::PVEtower> {
 public:
  /// "Shut" while the building is still closed.
  static Created<Layer> create(const Value& = {});
  CTowerLayer();

  void enter() override;
  void onCleanup() override;
  void OnBtnClick(Button& sender) override;

  // For the inside view
  Value towerInfo = Value::table();
  int64_t totalStage() const;
  int64_t tokens() const;
  /// The friends on a floor; nobody while the outer list of floors isn't shown.
  std::vector<Value> getFriends(int64_t floor) const;
  void setOutsideVisible(bool visible) { ui.infoPanel->setVisible(visible); }
  void removeChallengeLayer();
  /// Shows the state anew, outside and inside.
  void updateViewOutsideTowerInfo();
  /// Shows the outer list of floors with friends on them; play does without it.
  void showFloors();

 private:
  CTowerChallengeLayer& challengeLayer();
  void goInside();
  void updateToken();
  void doChallenge();
  void askForTokens();
  void startClimb();

  Ref<CTowerChallengeLayer> challenge_layer;
  Value friendList_;
};

/// "1/3": what is left of so many attempts.
std::string attemptsLeft(const Value& total, const Value& used);
}  // namespace qel::ui
