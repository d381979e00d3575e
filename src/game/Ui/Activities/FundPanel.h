#pragma once
#include "game/Ui/Activities/AwardPage.h"

namespace qel::ui {
/// The growth fund: who buys it is paid back as he rises, and has gifts as more players buy it.
class FundPanel : public AwardPage {
 public:
  explicit FundPanel(ActivityWindow& window) : AwardPage(window, {"等级奖励", "全民福利"}) {}

 protected:
  enum { Levels, Buyers };
  Request view() const override { return {"GetGrowAwardView"}; }
  std::vector<Step> steps(int part) const override;
  Request claim(int part, int64_t id) const override;
  void showTop() override;
  bool shines(const Step&) const override { return false; }
  void settle() override;

 private:
  void Buy();
};
}  // namespace qel::ui
