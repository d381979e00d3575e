#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/pub_newcard.h"

namespace qel::ui {
/// Shows a hero that the player has just won, and says so.
class DisplayHero : public Screen<PopWndTouchRemove, config::layers::pub_newcard> {
 public:
  /// `won` begins the toast: "合成成功，您获得了".
  explicit DisplayHero(int64_t sysHeroId, const std::string& won = "合成成功，您获得了");
  void popActionCallBack() override;

 private:
  std::string toast_;
};
}  // namespace qel::ui
