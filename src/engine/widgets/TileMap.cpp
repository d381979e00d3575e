/*
 * Reads a map from text and builds TileLayer children that share one grid. Statements take effect
 * line by line, so size and tile must come before the first layer, and a picture before the ids
 * that use it. The first bad line throws, and the constructor turns that into a log entry and an
 * empty map.
 */
#include "engine/widgets/TileMap.h"

#include <cmath>
#include <sstream>
#include <stdexcept>

#include "engine/Files.h"
#include "engine/Log.h"

TileMap::TileMap(const std::string& file) {
  // Without ".tmx" in it, the name is kept whole, since `rfind` then gives npos.
  const std::string name = file.substr(0, file.rfind(".tmx")) + ".tiles";
  try {
    const auto text = Files::read(name);
    if (!text) throw std::runtime_error("no such file");
    read(*text);
  } catch (const std::runtime_error& error) {
    reportError(name, error.what());
    // Layers read before the bad line go as well, so no half map is left.
    removeChildren();
    *grid_ = {};
  }
  const float half = float(columns() + rows()) / 2;
  setSize({half * tileSize().w, half * tileSize().h});
  for (auto& layer : children()) layer->setSize(size());
}

Ref<TileLayer> TileMap::layer(std::string_view name) const { return Ref<Node>(child(name)).as<TileLayer>(); }

Cell TileMap::cellAt(Vec2 at) const {
  const float across = at.x / tileSize().w - float(columns()) / 2, down = float(rows()) - at.y / tileSize().h;
  // Rounded down and not cast, since a cast would turn -0.3 into 0 and put a place beside the map
  // into its first row or column.
  return {int(std::floor(down + across)), int(std::floor(down - across))};
}

void TileMap::read(const std::string& text) {
  std::istringstream lines(text);
  std::string line;
  int number = 0, row = 0;
  Ref<TileLayer> layer;
  const auto need = [&](bool good) {
    if (!good) throw std::runtime_error("line " + std::to_string(number) + ": \"" + line.substr(0, 60) + "\" can't be read");
  };
  while (std::getline(lines, line)) {
    number++;
    std::istringstream words(line);
    std::string word, name;
    if (!(words >> word) || word[0] == '#') continue;
    if (word == "size") {
      // Refused once there is a layer, because a layer sizes its array from the grid when it is
      // made.
      need(!layer && words >> grid_->columns >> grid_->rows && std::min(columns(), rows()) > 0 && std::max(columns(), rows()) <= 1000);
    } else if (word == "tile") {
      need(words >> grid_->tile.w >> grid_->tile.h && std::min(tileSize().w, tileSize().h) > 0);
    } else if (word == "picture") {
      int id = 0;
      need(words >> id >> name && id > 0 && id < 65536);
      grid_->pictures[id] = name;
    } else if (word == "layer") {
      need(words >> name && columns() > 0 && tileSize().w > 0);
      // The count of children so far is the z, so later layers cover earlier ones.
      layer = add(make<TileLayer>(grid_), int(children().size()), name);
      row = 0;
    } else {
      // Rows beyond the map are an error; rows left out at the end stay 0.
      need(layer && row < rows());
      // A row of ids has no keyword, so the word already taken is its first id and is read again.
      words.seekg(0);
      for (Cell cell{0, row}; cell.x < columns(); cell.x++) {
        int id = 0;
        need(words >> id && (id == 0 || grid_->pictures.count(id)));
        layer->set(cell, id);
      }
      row++;
    }
  }
  need(bool(layer));
}
