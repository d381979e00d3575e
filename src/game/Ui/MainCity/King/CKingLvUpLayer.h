#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/combat/King_lvUP_Layer.h"

namespace qel::ui {
/// Tells that the king has risen: his level, stamina, heroes in the troop, and the first feature that opens.
class CKingLvUpLayer : public Screen<PopWnd, config::ui::combat::King_lvUP_Layer> {
 public:
  CKingLvUpLayer(int64_t before, int64_t now);
};

/// Shows it if the king has risen since this was last asked or since `Logic->setRiskSweepPreUsrLv()`, and remembers his level.
/// Whatever gives experience asks here once its reply is in.
void tellKingsRise();
}  // namespace qel::ui
