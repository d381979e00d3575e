#pragma once
#include "game/Data/CConsumeBack.h"
#include "game/Ui/Activities/AwardPage.h"

namespace qel::ui {
/// Awards for a total of ingots within some days.
class TotalBack : public AwardPage {
 protected:
  using AwardPage::AwardPage;
  virtual const data::CConsumeTotalInfo& info() const = 0;
  virtual const char* verb() const = 0;
  std::vector<Step> steps(int part) const override;
  void showTop() override;
  bool leads() const override { return true; }
  void go() override { goToRecharge(); }
};

/// For ingots spent.
class ConsumeBack : public TotalBack {
 public:
  explicit ConsumeBack(ActivityWindow& window) : TotalBack(window) {}

 protected:
  const data::CConsumeTotalInfo& info() const override;
  const char* verb() const override { return "消费"; }
  Request view() const override { return {"GetTotalConsumeAct"}; }
  Request claim(int part, int64_t needNum) const override;
  void settle() override;
};

/// For ingots recharged; after a server's opening there is another such activity, which goes first.
class RechargeBack : public TotalBack {
 public:
  explicit RechargeBack(ActivityWindow& window) : TotalBack(window) {}

 protected:
  const data::CConsumeTotalInfo& info() const override;
  const char* verb() const override { return "充值"; }
  Request view() const override;
  Request claim(int part, int64_t needNum) const override;
  void settle() override;
};
}  // namespace qel::ui
