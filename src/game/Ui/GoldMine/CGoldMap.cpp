/*
 * Turns point ids into tiles and touches into actions on a mining area. The other methods meet in
 * tilePosFromId() and idFromTilePos(), which must stay each other's inverse. Tiles, effects, march
 * lines and range marks are added through here, and tick() takes away effects whose time is up. A
 * finished touch goes either to a player's base or to goldWindows::tile().
 */
#include "game/Ui/GoldMine/CGoldMap.h"

#include "engine/widgets/Unseen.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/MarchLine.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr int kBorder = 8;  // tiles on each side that nobody can build on
constexpr float kZoomStep = 0.02f, kMaxZoom = 1.2f;
// The index is the layer number passed to layer(); number 0 has no layer.
constexpr const char* kLayers[] = {"", "bkg", "frame", "click", "building", "enemy"};

int column(int64_t pointId) { return int(pointId / 100 % 100); }
int row(int64_t pointId) { return int(pointId % 100); }
Row areaOf(int64_t id) { return Tools->takeConfig("config/Data/main/OreArea", id); }
}  // namespace

// The base is built before the member `area`, so the row is looked up separately for each.
CGoldMap::CGoldMap(int64_t areaId)
    : TileMap(areaOf(areaId).num("oreType") == ORE_TYPE::LARGE ? "tileMaps/gold_map_L.tmx" : "tileMaps/gold_map_S.tmx"), area(areaOf(areaId)) {
  clickMask_ = add(make<Image>("select_frame_2.png"), MAP_ZORDER::CLICK_MASK);
  clickMask_->setVisible(false);
  models_ = add(make<Node>());
  models_->setSize(tileSize());
  models_->setVisible(false);
  setTicking(true);
  constexpr float kReach = 160;  // plates and effects reach so far beyond what carries them
  Unseen::leaveOut(*this, kReach);
  plates_ = add(make<Node>(), MAP_ZORDER::PLATES);
  plates_->setAnchor({0, 0});
  plates_->setSize(size());
  Unseen::leaveOut(*plates_, kReach);
  if (const auto buildings = layer(MAP_LAYER::BUILDING)) Unseen::leaveOut(*buildings, kReach);
}

// Columns and rows of an id count from 1 inside the border, rows from the bottom up. Id 20305 is
// column 3, row 5, and lies at x = 3 - 1 + 8 = 10, y = rows() - 13.
Cell CGoldMap::tilePosFromId(int64_t pointId) const { return {column(pointId) - 1 + kBorder, rows() - row(pointId) - kBorder}; }

int64_t CGoldMap::idFromTilePos(Cell tile) const {
  // The leading digit tells large areas (1) from the others (2).
  const int64_t digit = area.num("oreType") == ORE_TYPE::LARGE ? 1 : 2;
  return digit * 10000 + (tile.x + 1 - kBorder) * 100 + rows() - tile.y - kBorder;
}

Cell CGoldMap::tilePosFromLocation(Vec2 at) const {
  // An empty map has no valid upper bound for the clamps below.
  if (!columns()) return {};
  const Cell tile = cellAt(at);
  return {std::clamp(tile.x, 0, columns() - 1), std::clamp(tile.y, 0, rows() - 1)};
}

Ref<TileLayer> CGoldMap::layer(int number) const { return number > 0 && number < int(std::size(kLayers)) ? TileMap::layer(kLayers[number]) : nullptr; }

Ref<Image> CGoldMap::getTileByIdAndLayer(int64_t pointId, int number) const {
  const auto tiles = layer(number);
  return tiles ? tiles->tile(tilePosFromId(pointId)) : nullptr;
}

void CGoldMap::setTileGIDByIdAndLayer(int gid, int64_t pointId, int number) {
  const auto tiles = layer(number);
  if (!tiles) return;
  const Cell cell = tilePosFromId(pointId);
  tiles->set(cell, gid);
  if (number != MAP_LAYER::ARMY) return;
  const auto tile = tiles->tile(cell);
  // Stops an earlier blinking first, so that a tile set twice does not run two at once.
  tile->stopActions();
  tile->run(act::forever(act::sequence({act::fadeOut(0.5f), act::fadeIn(0.5f)})));
}

void CGoldMap::removeTileByIdAndLayer(int64_t pointId, int number) {
  if (const auto tiles = layer(number)) tiles->removeTile(tilePosFromId(pointId));
}

// Each layout is made once and kept under its name in the hidden models_, which goes on owning it;
// callers get only a reference.
Node& CGoldMap::model(const char* layout) {
  Node* model = models_->child(layout);
  if (!model) {
    model = models_->add(layouts::make(layout), 0, layout).get();
    arrange(*models_);
  }
  return *model;
}

Ref<Skeleton> CGoldMap::effect(Node& on, const std::string& name, const std::string& animation, Vec2 at, int z, int64_t untilMs) {
  const auto effect = on.add(make<Skeleton>("effect_plist/" + name), z);
  effect->setCrowd(true);
  effect->setPosition(at);
  effect->play(animation, true);
  // With untilMs at 0 the effect is not timed and stays until someone removes it.
  if (untilMs) passing_.emplace_back(untilMs, effect);
  return effect;
}

void CGoldMap::tick(float) {
  const int64_t now = Tools->getTime();
  // An entry leaves the list once its reference is empty, so effects removed elsewhere drop out as
  // well.
  std::erase_if(passing_, [&](auto& effect) {
    if (effect.second && effect.first <= now) effect.second->remove();
    return !effect.second;
  });
}

/// The square around a point, as far as the area reaches, the point among it.
std::vector<int64_t> CGoldMap::around(int64_t pointId, int64_t radius) const {
  // Radius 2 around id 10203 covers columns 1 to 4 and rows 1 to 5, as column 0 is cut off;
  // `first`, here 10000, keeps the leading digit.
  std::vector<int64_t> points;
  const int64_t x0 = column(pointId), y0 = row(pointId), first = pointId / 10000 * 10000;
  for (int64_t y = std::max<int64_t>(1, y0 - radius); y <= std::min(area.num("MaxY"), y0 + radius); y++)
    for (int64_t x = std::max<int64_t>(1, x0 - radius); x <= std::min(area.num("maxX"), x0 + radius); x++) points.push_back(first + x * 100 + y);
  return points;
}

void CGoldMap::showRange(int64_t pointId, int64_t radius, int gid) {
  // The old marks must go before radiusPoints_ is overwritten, or nothing would know of them any
  // more.
  clearRange();
  radiusPoints_ = around(pointId, radius);
  std::erase(radiusPoints_, pointId);
  for (int64_t point : radiusPoints_) setTileGIDByIdAndLayer(gid, point, MAP_LAYER::ARMY);
}

void CGoldMap::clearRange() {
  // The list is emptied as it is taken, so a second call does nothing.
  for (int64_t point : std::exchange(radiusPoints_, {})) removeTileByIdAndLayer(point, MAP_LAYER::ARMY);
}

bool CGoldMap::isWithinThief(int64_t pointId, int64_t radius) const {
  const auto me = goldMineWar ? goldMineWar->getPlayerMe() : nullptr;
  const auto points = around(pointId, radius);
  // False as well while the player has no base on the map.
  return me && std::count(points.begin(), points.end(), me->data->pointId);
}

bool CGoldMap::isWithinCountry(int64_t pointId) const {
  if (!goldMineWar) return false;
  for (auto& [_, army] : goldMineWar->countryArmy) {
    const auto points = around(army->data->pointId, Tools->takeConfig("config/Data/battle/GoldBrigandNpc", army->data->goldNpcId).num("radius"));
    if (std::count(points.begin(), points.end(), pointId)) return true;
  }
  return false;
}

int CGoldMap::drawLine(Vec2 startPos, Vec2 endPos, Color fillColor) {
  // Numbers count upwards and are not reused, so an old one cannot clear a newer line.
  lines_[++lastLine_] = add(make<MarchLine>(startPos, endPos, fillColor), MAP_ZORDER::DRAW_NODE);
  return lastLine_;
}

void CGoldMap::clearLine(int line) {
  const auto found = lines_.find(line);
  if (found == lines_.end()) return;
  if (found->second) found->second->remove();
  lines_.erase(found);
}

Rect CGoldMap::seen() const {
  const Size screen = Director::get().visibleSize();
  return toWorld().inverted().around({0, 0, screen.w, screen.h});
}

void CGoldMap::center(Vec2 at) {
  const Size screen = Director::get().visibleSize();
  // The offset is measured from the map's middle and scaled: a point 100 to the right of it, at
  // scale 1.2, shifts the map 120 to the left.
  setPosition(Vec2{screen.w / 2, screen.h / 2} - (at - Vec2{size().w / 2, size().h / 2}) * scaleX());
}

void CGoldMap::zoomTo(float scale) {
  // Read before the scale changes; center() comes after it, because it uses the new scale.
  const Vec2 middle = seen().middle();
  setScale(std::clamp(scale, 1.f, kMaxZoom));
  center(middle);
}

void CGoldMap::doTouchBegan(Vec2 touch) {
  clickMask_->setPosition(getCenterPosAt(tilePosFromLocation(nodeFromWorld(touch))));
  clickMask_->setVisible(true);
}

void CGoldMap::doTouchEnded(Vec2 touch) {
  // Ahead of the checks, so that a touch ending on the border hides the mask too.
  hideMask();
  const Cell tile = tilePosFromLocation(nodeFromWorld(touch));
  const auto inside = [](int at, int64_t size) { return at >= kBorder && at < kBorder + size; };
  if (!goldMineWar || !inside(tile.x, area.num("maxX")) || !inside(tile.y, area.num("MaxY"))) return;
  clearRange();
  const int64_t pointId = idFromTilePos(tile);
  const auto data = goldMineWar->getTileManager().getTileData(pointId);
  if (data.type == TILE_TYPE::PLAYER_BASE) {
    if (const auto player = goldMineWar->getPlayer(data.linkId)) player->onClick(touch);
  } else {
    // Bare ground has no data, so a record with only the id stands in and the tap still gets an
    // answer.
    goldWindows::tile(touch, data ? data : CTileData{pointId});
  }
}

void CGoldMap::doTouchesMoved(const std::vector<Touch>& fingers) {
  // Needs two fingers. A previous distance of 0 means none, so the first call only stores its own;
  // later ones use the direction, not the amount.
  const float apart = (fingers[0].now - fingers[1].now).length(), before = std::exchange(fingersApart_, apart);
  if (!before || apart == before) return;
  const float scale = scaleX() + (apart > before ? kZoomStep : -kZoomStep);
  zoomTo(scale);
  // Tests the scale before clamping: pinching at 1 gives 0.98, which leaves the map at 1 but calls
  // showTroop(true); spreading at the maximum calls it with false.
  if (goldMineWar && (scale < 1 || scale > kMaxZoom)) goldMineWar->showTroop(scale < 1);
}
}  // namespace qel::ui
