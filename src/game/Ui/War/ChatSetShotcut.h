#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_chat_captainPanelSet_Layer.h"

namespace qel::ui {
/// Changes the three quick shouts of the war chat.
class ChatSetShotcut : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_chat_captainPanelSet_Layer> {
 public:
  /// `save` gets the slot, counted from 0, and its new text.
  using Save = std::function<void(size_t slot, const std::string& text)>;
  ChatSetShotcut(const std::array<std::string, 3>& shotcut, Save save);
};
}  // namespace qel::ui
