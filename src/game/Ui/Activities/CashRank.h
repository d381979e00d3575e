#pragma once
#include "game/Logic/ServerNotices.h"
#include "game/Ui/Activities/RankPage.h"

namespace qel::ui {
/// Who has moved most ingots while the activity runs. Having looked at it puts out its red point.
class CashRank : public RankPage {
 public:
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 protected:
  CashRank(ActivityWindow& window, const char* request, const char* verb, data::Int ServerNotices::* status);
  Entry read(const Value& row) const override;

 private:
  void told(const Value& info);
  data::Int ServerNotices::* const status_;
};

struct RechargeRankPanel : CashRank {
  explicit RechargeRankPanel(ActivityWindow& window);
};
struct ConsumeRankLayer : CashRank {
  explicit ConsumeRankLayer(ActivityWindow& window);
};
}  // namespace qel::ui
