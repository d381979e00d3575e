#pragma once
#include "game/Ui/GoldMine/GoldWindows.h"

namespace qel::ui {
/// A country's granary. Its buildings, walls and towers stand in the map's file; it only answers taps.
struct CGoldFoodBarn {
  std::shared_ptr<data::CGoldMineFoodPointData> data;
  void onClick(Vec2 touch, const CTileData& tile) const { goldWindows::tile(touch, tile); }
};
}  // namespace qel::ui
