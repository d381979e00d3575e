#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVERisk_ItemAdd_Layer.h"

namespace qel::ui {
/// Refills stamina: from the bottle that friends fill, and from potions, of which the large one can be bought here.
class CHpAdd : public Screen<PopWndTouchRemove, config::ui::risk::PVERisk_ItemAdd_Layer> {
 public:
  CHpAdd();
  void OnBtnClick(Button& sender) override;

 private:
  void ask();
  void refresh();
  void drinkBottle();
  void drink(Button& button, int64_t potion, int64_t hp);
  void buy();
  /// Tells the player and whoever waits for stamina.
  void gained(int64_t hp, const std::string& text);
};
}  // namespace qel::ui
