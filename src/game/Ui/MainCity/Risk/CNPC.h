#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVERisk_NPCget_Layer.h"

namespace qel::ui {
/// A hero of the story comes to help: he shows himself, then goes to his place on the map.
class CNPC : public Screen<PopWnd, config::ui::risk::PVERisk_NPCget_Layer> {
 public:
  CNPC(const std::string& name, const std::string& icon, Vec2 place, std::function<void()> arrived);
};
}  // namespace qel::ui
