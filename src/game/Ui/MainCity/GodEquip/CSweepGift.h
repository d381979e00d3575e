#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/GodEquip/godEquip_ALLcleangift_Layer.h"

namespace qel::ui::godEquip {
/// The rewards that were claimed in a chapter: `awards` is a list of {riskId, rwdList}.
class CSweepGift : public Screen<PopWndWithTopPanel, config::ui::GodEquip::godEquip_ALLcleangift_Layer> {
 public:
  CSweepGift(int64_t chapter, const Value& awards);
  void OnBtnClick(Button&) override { remove(); }
};
}  // namespace qel::ui::godEquip
