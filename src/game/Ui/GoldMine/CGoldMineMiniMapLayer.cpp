/*
 * Builds a small tile map whose cells stand for the points of the area, one cell for one point id.
 * refreshUI walks over the cells, asks goldMineWar's tile manager what stands on each, colours it
 * and adds pictures for buildings and brigands; refreshLocation places the player's own marker. A
 * tap takes the opposite way, from a place to a cell to a point id, which is sent as the event
 * "jumpToBase" to the scene before the window closes. goldMineWar must exist for as long as the
 * window is used.
 */
#include "game/Ui/GoldMine/CGoldMineMiniMapLayer.h"

#include <cmath>
#include <numeric>

#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr int kBuilding = 9, kMark = 10;  // lie over the cells
constexpr const char* kThief = "流寇";

/// How a cell is coloured by what stands there; nothing leaves it out.
std::optional<Color> colorOf(const CTileData& tile) {
  // The kind of tile decides first, a base by its holder after that. A granary's ground gets no
  // colour and its cells are taken out, though its picture is still drawn.
  if (tile.type == TILE_TYPE::COLLECT) return Color{70, 174, 19};
  if (tile.type == TILE_TYPE::BUFF) return Color{255, 141, 10};
  if (tile.type == TILE_TYPE::MINE) return Color{};
  const auto player = tile.type == TILE_TYPE::PLAYER_BASE ? goldMineWar->getPlayer(tile.linkId) : nullptr;
  if (!player) return {};
  // The country is asked before the guild, so the guild's colour is seen only within the player's
  // own country.
  return !player->isOfMyCountry() ? Color{241, 7, 7} : player->isGuildMate() ? Color{0, 204, 255} : Color{255, 228, 5};
}
}  // namespace

CGoldMineMiniMapLayer::CGoldMineMiniMapLayer(int64_t typeOre) : typeOre_(typeOre) {
  auto& panel = ui.bkgPanel;
  const bool large = typeOre == ORE_TYPE::LARGE;
  map_ = panel.infoPanel->add(::make<TileMap>(large ? "tileMaps/gold_miniMap_L.tmx" : "tileMaps/gold_miniMap_S.tmx"));
  map_->setPosition({panel.infoPanel->size().w / 2, panel.infoPanel->size().h / 2});
  const auto board = map_->add(::make<Image>("gold_board.png"), -1);
  board->setPosition({map_->size().w / 2, map_->size().h / 2});
  board->setScale(map_->size().w / 360);
  // These two serve as models that addThief copies for each brigand.
  for (auto* model : {&panel.location_bkg_thief1, &panel.location_bkg_thief2}) (*model)->setVisible(false);
  panel.location_bkg->box().at.reset();  // its place is on the map now, no longer in the window
  map_->add(panel.location_bkg->detach(), kMark, "panelMe");
  map_->setTouchHandler([this](TouchPhase phase, const Touch& touch) {
    const auto cell = getTilePosByLocation(map_->nodeFromWorld(touch.now));
    // The other phases are answered with true as well, and so is a lift beside the map, which
    // leaves the window open.
    if (phase != TouchPhase::Ended || !cell) return true;
    eventManager->sendEvent("jumpToBase", idFromTilePos(*cell));
    remove();
    return true;
  });
  refreshLocation();
  refreshUI();
}

void CGoldMineMiniMapLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.close_btn == &sender) remove();
}

std::optional<Cell> CGoldMineMiniMapLayer::getTilePosByLocation(Vec2 at) const {
  // cellAt may name a cell outside of the map, whose id would belong to no point, hence the check
  // against all four sides.
  const Cell cell = map_->cellAt(at);
  const bool inside = cell.x >= 0 && cell.y >= 0 && cell.x < map_->columns() && cell.y < map_->rows();
  return inside ? std::optional(cell) : std::nullopt;
}

// Ids count columns and rows from 1 and rows from below, cells count from 0 and from above. With
// 30 rows, 10902 gives column 9 - 1 = 8 and row 30 - 2 = 28. The leading digit is not looked at.
Cell CGoldMineMiniMapLayer::tilePosFromId(int64_t pointId) const { return {int(pointId / 100 % 100) - 1, map_->rows() - int(pointId % 100)}; }

int64_t CGoldMineMiniMapLayer::idFromTilePos(Cell cell) const {
  // The way back: cell (8, 28) of a large map with 30 rows gives 10000 + 900 + 30 - 28 = 10902.
  return (typeOre_ == ORE_TYPE::LARGE ? 10000 : 20000) + (cell.x + 1) * 100 + map_->rows() - cell.y;
}

void CGoldMineMiniMapLayer::refreshLocation() {
  const auto me = goldMineWar->getPlayerMe();
  auto& marker = ui.bkgPanel.location_bkg;
  marker->setVisible(me && me->data->pointId);
  // Also guards what follows: a visible marker means that `me` exists and has a point.
  if (!marker->visible()) return;
  marker.info->setPicture(resHelper->getMyHeadPic());
  marker->setPosition(getCenterPosAt(tilePosFromId(me->data->pointId)));
}

void CGoldMineMiniMapLayer::refreshUI() {
  const auto cells = map_->layer("player");
  // Cells with the same picture and linkId belong to one building, so a mine on four cells gets
  // one picture and not four.
  std::map<std::pair<const char*, int64_t>, std::vector<Vec2>> buildings;  // what they stand on
  for (Cell cell; cell.y < map_->rows(); cell.y++)
    for (cell.x = 0; cell.x < map_->columns(); cell.x++) {
      const auto tile = goldMineWar->getTileManager().getTileData(idFromTilePos(cell));
      const auto color = colorOf(tile);
      if (color) cells->tile(cell)->setColor(*color);
      else cells->removeTile(cell);
      if (tile.type == TILE_TYPE::MINE) buildings[{"gold_small_mine.png", tile.linkId}].push_back(map_->middleOf(cell));
      if (tile.type == TILE_TYPE::FOOD) buildings[{"gold_small_barn.png", tile.linkId}].push_back(map_->middleOf(cell));
      const auto player = tile.type == TILE_TYPE::PLAYER_BASE ? goldMineWar->getPlayer(tile.linkId) : nullptr;
      if (player && player->is(USER_TYPE::COUNTRY_ARMY)) buildings[{"gold_small_camp.png", tile.linkId}].push_back(map_->middleOf(cell));
      if (player && player->is(USER_TYPE::BRIGAND)) addThief(player->data->userName, tile.id);
    }
  // Has to wait for the end of the walk, since size and place of a building depend on all its
  // cells.
  for (auto& [building, places] : buildings) addBuilding(building.first, places);
}

void CGoldMineMiniMapLayer::addBuilding(const char* picture, const std::vector<Vec2>& places) {
  constexpr float kWider = 1.15f;  // than its ground
  // Takes the ground to be as many cells long as wide: four cells make it two tiles wide, so with
  // tiles of 20 it is 40 and the picture 46. `places` must not be empty, as the mean below divides
  // by its size.
  const float width = std::sqrt(float(places.size())) * map_->tileSize().w;
  const auto image = map_->add(::make<Image>(picture), kBuilding);
  image->setAnchor({0.5f, 0});
  image->setScale(kWider * width / image->size().w);
  // The picture's foot goes to the mean of the cells, lowered by a quarter of the width. For
  // ground 40 wide and 20 high that is 10, its lower corner.
  image->setPosition(std::accumulate(places.begin(), places.end(), Vec2{}) * (1 / float(places.size())) - Vec2{0, width / 4});
}

void CGoldMineMiniMapLayer::addThief(const std::string& name, int64_t pointId) {
  // The name alone chooses between the two looks.
  const auto& model = name == kThief ? ui.bkgPanel.location_bkg_thief2 : ui.bkgPanel.location_bkg_thief1;
  map_->add(bound::copy(*model), kMark)->setPosition(getCenterPosAt(tilePosFromId(pointId)));
}
}  // namespace qel::ui
