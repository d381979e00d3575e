#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Chat/chat_broadcast.h"

namespace qel::ui {
/// Writes a line that all players see run over their screens. It costs a broadcast horn.
class CWriteBroadcast : public Screen<PopWnd, config::ui::Chat::chat_broadcast> {
 public:
  CWriteBroadcast();
  void OnBtnClick(Button& sender) override;

 private:
  static int64_t getItemCount();
};
}  // namespace qel::ui
