#pragma once
#include <map>
#include <vector>

#include "engine/Director.h"
#include "engine/layout/Layouts.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/TileMap.h"
#include "game/Tools/Table.h"
#include "game/Ui/GoldMine/GoldConstants.h"

namespace qel::ui {
/// Something small that was put on the map.
template <class Layout> struct Plate {
  Ref<Node> node;
  Layout ui;
};

/// The map of a mining area, and how the contest's point ids lie on its tiles: 10902 is column 9, row 2 of a large area, counted from
/// its lower left; the first digit is 2 in a small one. Positions are in the map's own space. Others add their nodes to it.
class CGoldMap : public TileMap {
 public:
  explicit CGoldMap(int64_t areaId);

  Cell tilePosFromId(int64_t pointId) const;
  int64_t idFromTilePos(Cell tile) const;
  /// The tile under a place, the nearest one outside of the map.
  Cell tilePosFromLocation(Vec2 at) const;
  Vec2 getCenterPosAt(Cell tile) const { return middleOf(tile); }
  Vec2 getTileCenterPosById(int64_t pointId) const { return getCenterPosAt(tilePosFromId(pointId)); }
  /// The middle of a tile in the tile's own space.
  Vec2 tileMiddle() const { return {tileSize().w / 2, tileSize().h / 2}; }

  // Layers by their numbers in MAP_LAYER
  Ref<Image> getTileByIdAndLayer(int64_t pointId, int layer) const;
  /// On the army layer the tile blinks.
  void setTileGIDByIdAndLayer(int gid, int64_t pointId, int layer);
  void removeTileByIdAndLayer(int64_t pointId, int layer);
  /// Puts a copy of a layout on the map, in the room of a tile around that place. Plates lie over all buildings and end with whoever
  /// put them there.
  template <class Layout> Plate<Layout> plate(Vec2 at, int z = 0) { return plate<Layout>(*plates_, at, z); }
  template <class Layout> Plate<Layout> plate(Node& on, Vec2 at, int z) {
    const auto plate = on.add(make<Node>(), z);
    plate->setSize(tileSize());
    plate->setPosition(at);
    return {plate, bound::as<Layout>(*plate->add(model(Layout::kLayout).copy()))};
  }
  /// The same for one that grows into its place.
  template <class Layout> Plate<Layout> growing(Vec2 at) {
    const auto plate = this->plate<Layout>(at);
    plate.node->setScale(0.8f);
    plate.node->run(act::scaleTo(0.15f, 1));
    return plate;
  }
  /// Plays an effect on a node of the map over and over; with a server time in milliseconds it goes then.
  Ref<Skeleton> effect(Node& on, const std::string& name, const std::string& animation, Vec2 at, int z = 1, int64_t untilMs = 0);

  /// Marks the points around one.
  void showRange(int64_t pointId, int64_t radius, int gid);
  void clearRange();
  /// Whether the player's base lies so near to a brigand.
  bool isWithinThief(int64_t pointId, int64_t radius) const;
  /// Whether a point lies in the range of another country's army.
  bool isWithinCountry(int64_t pointId) const;

  /// A march as a row of arrow heads; gives the number by which it is cleared.
  int drawLine(Vec2 startPos, Vec2 endPos, Color fillColor);
  void clearLine(int line);

  /// What of the map can be seen.
  Rect seen() const;
  /// Brings a place to the middle of the screen.
  void center(Vec2 at);
  /// The middle of the screen stays where it is.
  void zoomTo(float scale);

  // Touches
  void doTouchBegan(Vec2 touch);
  /// Two fingers lie on the map from now on: how far they are apart says nothing yet.
  void beginPinch() { fingersApart_ = 0; }
  void doTouchEnded(Vec2 touch);
  void doTouchesMoved(const std::vector<Touch>& fingers);
  /// The touch has become a drag.
  void hideMask() { clickMask_->setVisible(false); }

  void tick(float seconds) override;

  const Row area;  // of the table OreArea

 private:
  std::vector<int64_t> around(int64_t pointId, int64_t radius) const;
  Ref<TileLayer> layer(int number) const;
  Node& model(const char* layout);
  Ref<Image> clickMask_;
  Ref<Node> models_, plates_;
  std::map<int, Ref<Node>> lines_;
  int lastLine_ = 0;
  std::vector<int64_t> radiusPoints_;
  float fingersApart_ = 0;
  std::vector<std::pair<int64_t, Ref<Node>>> passing_;  // effects by the time of their end
};
}  // namespace qel::ui

namespace qel {
/// The map of the open area; empty while no gold-mine scene runs.
inline Ref<ui::CGoldMap> goldMap;
}
