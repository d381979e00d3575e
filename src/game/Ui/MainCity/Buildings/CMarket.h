#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/market.h"

namespace qel::ui {
/// What the market or the sawmill yields, and when its store is full.
class CMarket : public Screen<PopWndTouchRemove, config::ui::City::market> {
 public:
  /// For the building of that entity.
  explicit CMarket(const Value& entId);

 private:
  void refresh();
  const int64_t entId_;
};
}  // namespace qel::ui
