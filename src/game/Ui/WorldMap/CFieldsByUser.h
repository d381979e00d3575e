#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WorldWar_FiefOwnerInfo_Layer.h"

namespace qel::ui {
/// The card of a fief's holder, with the way to challenge him.
class CFieldsByUser : public Screen<PopWndTouchRemove, config::ui::worldMap::WorldWar_FiefOwnerInfo_Layer> {
 public:
  /// Shares the view of the list that opens it.
  CFieldsByUser(Value& view, int slot);
  void OnBtnClick(Button& sender) override;

 private:
  void refreshCount();

  Value& listData_;
  const Value data_;
  const int pos_;
};
}  // namespace qel::ui
