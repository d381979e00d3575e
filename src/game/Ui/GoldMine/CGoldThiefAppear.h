#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_thiefInfo_Layer.h"

namespace qel::ui {
class CGoldPlayer;

/// About a brigand who is on his way, or the chest that he left behind, which an army can fetch.
class CGoldThiefAppear : public Screen<PopWnd, config::ui::goldMine::Golden_thiefInfo_Layer> {
 public:
  CGoldThiefAppear(const CGoldPlayer& thief, Vec2 touch);
  void OnBtnClick(Button& sender) override;

 private:
  const std::string name_;
  const int64_t point_, radius_;
};
}  // namespace qel::ui
