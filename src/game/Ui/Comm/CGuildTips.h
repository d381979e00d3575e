#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_OnlineTip_Layer.h"

namespace qel::ui {
/// The guild's notice, and who changed it when.
class CGuildTips : public Screen<PopWnd, config::ui::Guild::Union_OnlineTip_Layer> {
 public:
  /// Opens on the running scene.
  static Ref<CGuildTips> createLayer(const std::string& tips1, const std::string& tips2);
  CGuildTips(const std::string& tips1, const std::string& tips2);
};
}  // namespace qel::ui
