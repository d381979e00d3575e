#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_GiveItem_Layer.h"

namespace qel::ui {
/// Donates some of the player's tallies to the guild.
class CGuildTally : public Screen<PopWnd, config::ui::Guild::Union_GiveItem_Layer> {
 public:
  explicit CGuildTally(int64_t held);
  void OnBtnClick(Button& sender) override;

 private:
  void show(int64_t count);
  void donate(Button& sender);
  const int64_t held_;
};
}  // namespace qel::ui
