#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldMap_invitedList_Layer.h"

namespace qel::ui {
/// Invitations to a side of a war: accepted, the player has signed up for it.
class CWarInvite : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldMap_invitedList_Layer> {
 public:
  CWarInvite();
  void OnBtnClick(Button& sender) override;

 private:
  void refreshUI();
  void accept(Button& button, const Value& invitation);

  Value::List msgs_;
};
}  // namespace qel::ui
