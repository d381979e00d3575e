#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/arena/PVP_gift_Layer.h"
#include "layouts/ui/arena/PVP_highestGift_Layer.h"
#include "layouts/ui/arena/PVP_report_Layer.h"

namespace qel::ui {
/// The player's fights in the arena, the latest first.
class CReport : public Screen<PopWnd, config::ui::arena::PVP_report_Layer> {
 public:
  void enter() override;

 private:
  void addRow(const Value& report);
  void revenge(Button& button, const Value& report);
};

/// What each rank is rewarded with.
class CGift : public Screen<PopWnd, config::ui::arena::PVP_gift_Layer> {
 public:
  explicit CGift(int64_t myRank);
};

/// A new best rank, and the ingots for it.
class CHighestGiftLayer : public Screen<PopWnd, config::ui::arena::PVP_highestGift_Layer> {
 public:
  explicit CHighestGiftLayer(const Value& best);
  void OnBtnClick(Button&) override { remove(); }
};

/// How long ago a server time was: "刚刚", "1天3小时5分钟前".
std::string timeAgo(int64_t ms);
}  // namespace qel::ui
