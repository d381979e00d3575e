#pragma once
#include "game/Ui/Activities/AwardPage.h"

namespace qel::ui {
/// Each time enough ingots have been recharged, the player chooses one of several awards; also one that he has had.
class RechargeCountLayer : public AwardPage {
 public:
  explicit RechargeCountLayer(ActivityWindow& window);

 protected:
  Request view() const override { return {"GetRechargeCountView"}; }
  std::vector<Step> steps(int part) const override;
  Request claim(int part, int64_t pos) const override;
  void showTop() override;
  bool shines(const Step& step) const override { return step.state == AwardState::Ready; }
  void settle() override;
};
}  // namespace qel::ui
