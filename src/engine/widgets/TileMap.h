#pragma once
#include "engine/widgets/TileLayer.h"

/// An isometric map of tiles in named layers. Read from a text file, one statement a line:
///   size COLUMNS ROWS
///   tile WIDTH HEIGHT
///   picture ID NAME
///   layer NAME           and one line of ids for each row, 0 for no tile
/// "gold_map.tmx" is our file "gold_map.tiles". Children added with a higher z than there are layers lie over all tiles.
class TileMap : public Node {
 public:
  /// A missing or broken file is logged and gives an empty map.
  explicit TileMap(const std::string& file);
  int columns() const { return grid_->columns; }
  int rows() const { return grid_->rows; }
  Size tileSize() const { return grid_->tile; }
  /// The layer of that name, or nothing.
  Ref<TileLayer> layer(std::string_view name) const;
  Vec2 middleOf(Cell cell) const { return grid_->corner(cell) + Vec2{tileSize().w / 2, tileSize().h / 2}; }
  /// The cell under a place, also of one beside the map.
  Cell cellAt(Vec2 at) const;

 private:
  void read(const std::string& text);
  std::shared_ptr<TileGrid> grid_ = std::make_shared<TileGrid>();
};
