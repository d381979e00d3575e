/*
 * Keeps a layer as an array of ids and draws flat tiles straight from it. A cell becomes an Image
 * child when its picture is taller than the grid's tile or when `tile` is asked for it. `set`
 * keeps id and node in step, and `draw` passes over cells with a node, which would otherwise
 * appear twice.
 */
#include "engine/widgets/TileLayer.h"

#include "engine/Canvas.h"
#include "engine/Director.h"

TileLayer::TileLayer(std::shared_ptr<const TileGrid> grid) : grid_(std::move(grid)), ids_(size_t(grid_->columns) * size_t(grid_->rows)) { setAnchor({0, 0}); }

int TileLayer::id(Cell cell) const {
  // Checked before `index`, which would wrap: with 10 columns, cell (10, 0) has the same index as
  // (0, 1).
  const bool inside = cell.x >= 0 && cell.y >= 0 && cell.x < grid_->columns && cell.y < grid_->rows;
  return inside ? ids_[index(cell)] : 0;
}

void TileLayer::set(Cell cell, int id) {
  if (cell.x < 0 || cell.y < 0 || cell.x >= grid_->columns || cell.y >= grid_->rows) return;
  const size_t at = index(cell);
  ids_[at] = uint16_t(id);
  if (const auto node = nodes_.find(at); node != nodes_.end()) {
    if (id) {
      node->second->setPicture(pictureOf(id));
    } else {
      node->second->remove();
      nodes_.erase(node);
    }
  } else if (const auto picture = frame(id); picture && picture->size.h > grid_->tile.h) {
    // Clearing an empty cell never gets here, as id 0 has no frame.
    tile(cell);
  }
}

Ref<Image> TileLayer::tile(Cell cell) {
  if (!id(cell)) return nullptr;
  auto& node = nodes_[index(cell)];
  if (!node) {
    // Column plus row is the depth: (2, 1) at 3 covers (1, 1) at 2, which stands further back.
    node = add(make<Image>(pictureOf(id(cell))), cell.x + cell.y);
    node->setAnchor({0, 0});
    node->setPosition(positionAt(cell));
  }
  return node;
}

/// Looked up once, since a missing one would cost a search in every frame.
const std::shared_ptr<const Frame>& TileLayer::frame(int id) {
  // The reference handed out stays good while other ids are added, since an unordered_map doesn't
  // move its elements.
  const auto [place, first] = frames_.try_emplace(id);
  if (first && id) place->second = frames::find(pictureOf(id));
  return place->second;
}

std::string TileLayer::pictureOf(int id) const {
  const auto found = grid_->pictures.find(id);
  return found == grid_->pictures.end() ? "tile " + std::to_string(id) : found->second;
}

void TileLayer::draw(Canvas& canvas) {
  const Size screen = Director::get().visibleSize();
  // The screen carried back into the layer's own space, where the corners below are measured.
  const Rect seen = toWorld().inverted().around({0, 0, screen.w, screen.h});
  for (Cell cell; cell.y < grid_->rows; cell.y++)
    for (cell.x = 0; cell.x < grid_->columns; cell.x++) {
      const size_t at = index(cell);
      if (!ids_[at]) continue;
      const Vec2 corner = positionAt(cell);
      if (corner.x > seen.x + seen.w || corner.y > seen.y + seen.h || corner.x + grid_->tile.w < seen.x || corner.y + grid_->tile.h < seen.y ||
          nodes_.count(at))
        continue;
      if (const auto picture = frame(ids_[at])) canvas.picture(*picture, {corner.x, corner.y, picture->size.w, picture->size.h});
    }
}
