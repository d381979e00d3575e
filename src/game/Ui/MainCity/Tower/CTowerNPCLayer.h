#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/PVEtower_NPCinfo_Layer.h"

namespace qel::ui {
/// Who guards a floor of the tower.
class CTowerNPCLayer : public Screen<PopWndTouchRemove, config::ui::City::PVEtower_NPCinfo_Layer> {
 public:
  explicit CTowerNPCLayer(int64_t floor);
};
}  // namespace qel::ui
