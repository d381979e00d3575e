#pragma once
#include <unordered_map>

#include "game/Data/CGoldWarData.h"
#include "game/Ui/GoldMine/GoldConstants.h"

namespace qel::ui {
/// What stands on a point of the contest's map; tests false where nothing does.
struct CTileData {
  int64_t id = 0;                   // the point; 0: nothing is known of it
  int type = GOLD::TILE_TYPE::EMPTY;
  int64_t linkId = 0;               // the mine, the granary's country, the base's user, or the charm's point
  int64_t linkId2 = 0;              // of a collection point: the point again
  explicit operator bool() const { return id; }
};

/// Tells what stands on each point of the open mining area. A point that a base leaves falls back to what the area itself has there.
class CTileManager {
 public:
  /// Takes over all that the contest record holds.
  void initData(const data::CGoldWarData& record);
  CTileData getTileData(int64_t pointId) const;
  /// A base stands there now.
  void setDataPLayer(int64_t pointId, int64_t userId);
  /// It has left.
  void clearTileData(int64_t pointId) { data_.erase(pointId); }

 private:
  std::unordered_map<int64_t, CTileData> data_, underFixedData_;
};
}  // namespace qel::ui
