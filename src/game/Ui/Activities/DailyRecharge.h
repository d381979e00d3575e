#pragma once
#include "game/Data/DailyRecharge.h"
#include "game/Ui/Activities/AwardPage.h"
#include "game/Ui/Comm/GiftList.h"

namespace qel::ui {
/// Awards for the ingots of single days, and a chest for whoever has claimed enough of them. This one counts what was recharged.
class DailyRecharge : public AwardPage {
 public:
  explicit DailyRecharge(ActivityWindow& window);

 protected:
  virtual data::DailyRecharge& record() const;
  virtual const char* verb() const { return "充值"; }
  virtual data::Int& status() const;
  Request view() const override { return {"GetSingleDayRechargeView"}; }
  std::vector<Step> steps(int part) const override;
  Request claim(int part, int64_t dateCount) const override;
  void showTop() override;
  void settle() override;

 private:
  int64_t claimedDays() const;
  bool chestWaits() const;
  void openChest();
};

/// The same for what was spent.
class DailyConsume : public DailyRecharge {
 public:
  explicit DailyConsume(ActivityWindow& window);

 protected:
  data::DailyRecharge& record() const override;
  const char* verb() const override { return "消费"; }
  data::Int& status() const override;
  Request view() const override { return {"GetSingleDayConsumeView"}; }
  Request claim(int part, int64_t dateCount) const override;
};
}  // namespace qel::ui
