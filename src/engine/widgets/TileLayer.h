#pragma once
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/widgets/Image.h"

/// A tile of a map by its column and row.
struct Cell {
  int x = 0, y = 0;
  bool operator==(const Cell&) const = default;
};

/// What all layers of a tile map share. Tile (0, 0) is the topmost; columns run down to the right, rows down to the left.
struct TileGrid {
  int columns = 0, rows = 0;
  Size tile;                            // in points
  std::map<int, std::string> pictures;  // by tile id
  /// The lower left corner of a tile's box.
  Vec2 corner(Cell cell) const { return {tile.w / 2 * float(columns + cell.x - cell.y - 1), tile.h / 2 * float(columns + rows - cell.x - cell.y - 2)}; }
};

/// One layer of a tile map: an id for each cell, 0 for none. Flat tiles are drawn by the layer itself, and only where they
/// can be seen; tall ones and those asked for by `tile` are nodes that cover each other from back to front.
class TileLayer : public Node {
 public:
  explicit TileLayer(std::shared_ptr<const TileGrid> grid);

  /// The tile's id; 0 where there is none and outside of the map.
  int id(Cell cell) const;
  /// Puts a tile there; the node of a tile that stood there stays, with its children, and changes its picture.
  void set(Cell cell, int id);
  /// Takes the tile away with all that hangs on it.
  void removeTile(Cell cell) { set(cell, 0); }
  /// The tile as a node, to be tinted, hidden, moved by actions or given children; empty if there is none.
  Ref<Image> tile(Cell cell);
  /// The lower left corner of the tile's box in this layer.
  Vec2 positionAt(Cell cell) const { return grid_->corner(cell); }

  void draw(Canvas& canvas) override;

 private:
  size_t index(Cell cell) const { return size_t(cell.y) * size_t(grid_->columns) + size_t(cell.x); }
  const std::shared_ptr<const Frame>& frame(int id);
  std::string pictureOf(int id) const;
  std::shared_ptr<const TileGrid> grid_;
  std::vector<uint16_t> ids_;
  std::unordered_map<size_t, Ref<Image>> nodes_;
  std::unordered_map<int, std::shared_ptr<const Frame>> frames_;
};
