#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVE_ALLcleangift_Layer.h"

namespace qel::ui {
class CNodeInfo;
namespace risk {
/// What each run of a sweep brought.
class CSweepGift : public Screen<PopWndWithTopPanel, config::ui::risk::PVE_ALLcleangift_Layer> {
 public:
  CSweepGift(CNodeInfo& opener, const Row& stage, const Value& reply);
  void OnBtnClick(Button& sender) override;
  void enter() override;
  void onCleanup() override;

 private:
  Ref<CNodeInfo> opener_;
};
}  // namespace risk
}  // namespace qel::ui
