#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainBuilding_friend_hire_Layer.h"

namespace qel::ui {
/// The builders who can be hired: those of friends and the game's own, the best first, hired ones last.
class CHireBuilder : public Screen<PopWndTouchRemove, config::layers::MainBuilding_friend_hire_Layer> {
 public:
  CHireBuilder();
  void popActionCallBack() override;

 private:
  struct Candidate {
    int64_t userId;
    std::string userName, icon;
    int64_t speed, userLv;
    bool employ, NPC;
  };
  void refreshUI();
  void OnHireClick(const Candidate& candidate, Button& button);
  bool shown_ = false;
};
}  // namespace qel::ui
