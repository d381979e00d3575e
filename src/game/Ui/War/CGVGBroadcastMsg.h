#pragma once
#include <deque>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_fightingMessage.h"

namespace qel::ui {
/// Feats in the war, one banner after the other. A player's wins in a row share one, on which the count climbs.
class CGVGBroadcastMsg : public Screen<Layer, config::ui::gvgCombat::WorldWar_fightingMessage> {
 public:
  CGVGBroadcastMsg() { setVisible(false); }
  /// {`type`: a member of `GVG::BroadCastType`, `countryId`, `userName`, `winNum`, `winCountryId`, `winUserName`, `loserCountryId`,
  /// `loserUserName`}; one without a type is dropped.
  void show(const Value& banner);

 private:
  void doData();
  void refresh();
  void goOn();
  void countUp();
  void leave();

  std::deque<Value> queue_;
  Value data_;  // of the banner shown
};
}  // namespace qel::ui
