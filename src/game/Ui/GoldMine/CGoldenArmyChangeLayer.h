#pragma once
#include <vector>

#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_ArmyChange_Layer.h"

namespace qel::ui {
/// Up to six armies in a base, in their order. In the own base those at home change places by drags.
class CGoldenArmyChangeLayer : public Screen<PopWnd, config::ui::goldMine::Golden_ArmyChange_Layer> {
 public:
  explicit CGoldenArmyChangeLayer(const data::CGoldMineUserData& owner);
  void OnBtnClick(Button& sender) override;

 private:
  void fill(int place);
  bool isLocked(int place) const;
  void drag(int place, TouchPhase phase, const Touch& touch);

  const int64_t owner_;
  std::vector<std::shared_ptr<gold::Army>> armies_;  // by place
  Ref<Node> dragged_;  // what hangs on the finger
};
}  // namespace qel::ui
