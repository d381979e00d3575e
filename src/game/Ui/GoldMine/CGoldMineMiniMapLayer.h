#pragma once
#include <optional>

#include "engine/widgets/TileMap.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_miniMap_Layer.h"

namespace qel::ui {
/// The whole mining area at a glance: who holds which point. A tap leads there.
class CGoldMineMiniMapLayer : public Screen<PopWnd, config::ui::goldMine::Golden_miniMap_Layer> {
 public:
  explicit CGoldMineMiniMapLayer(int64_t typeOre);
  void OnBtnClick(Button& sender) override;

  /// The cell under a place of the map; nothing beside it.
  std::optional<Cell> getTilePosByLocation(Vec2 at) const;
  Cell tilePosFromId(int64_t pointId) const;
  int64_t idFromTilePos(Cell cell) const;
  Vec2 getCenterPosAt(Cell cell) const { return map_->middleOf(cell); }
  /// Shows where the player's own base stands.
  void refreshLocation();
  void refreshUI();

 private:
  void addBuilding(const char* picture, const std::vector<Vec2>& places);
  void addThief(const std::string& name, int64_t pointId);
  const int64_t typeOre_;
  Ref<TileMap> map_;
};
}  // namespace qel::ui
