#pragma once
#include "game/Ui/Guide.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/arena/PVP_playerInfo_Layer.h"

namespace qel::ui {
class CArena;

/// The player's troop beside that of an opponent of the arena, and the way into their fight.
class CPlayerInfo : public Screen<PopWnd, config::ui::arena::PVP_playerInfo_Layer> {
 public:
  CPlayerInfo(const Value& opponent, CArena& arena);
  void OnBtnClick(Button& sender) override;
  void popActionCallBack() override { guide::ready(); }

 private:
  void fight();
  CArena& arena_;
  const Value opponent_;
  const Value& view_;  // the arena's, as it is by now
};
}  // namespace qel::ui
