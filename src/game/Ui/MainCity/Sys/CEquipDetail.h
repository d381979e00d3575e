#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/sys/commItemInfo_Layer.h"

namespace qel::ui {
/// The card of a kind of equipment.
class CEquipDetail : public Screen<PopWnd, config::ui::sys::commItemInfo_Layer> {
 public:
  explicit CEquipDetail(int64_t itemId, int64_t level = 0);
};
}  // namespace qel::ui
