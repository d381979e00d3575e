/*
 * Shows one grid of the world map in a panel that is reused for other grids. reset() reads the
 * grid's configuration, then builds the layout at once or after a delay and adds the surface some
 * frames later, which spreads the work. The delayed steps are kept in `pending_`, so that the next
 * reset or a cleanup can cancel them. Apart from that, a cell knows its neighbours by direction
 * and files them anew after cells have moved.
 */
#include "game/Logic/BigMapMapCell.h"

#include <stdexcept>

#include "engine/Director.h"
#include "engine/layout/Layouts.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Text.h"
#include "game/Tools/Tools.h"

CBigMapMapCell::CBigMapMapCell() : made_(make<Panel>()) {
  mapNode_ = made_.get();
  mapNode_->setAnchor({0, 0});
}

void CBigMapMapCell::reset(int64_t gridId, int delay) {
  constexpr int kSurface = 5, kSurfaceLater = 10;  // frames
  // Thrown before anything is touched, so the cell keeps its present grid.
  if (!gridId) throw std::invalid_argument("  CBigMapMapCell:resetData gridId can not be 0");
  // Drops the steps still due for the old grid; they would otherwise build the map again or add a
  // second surface.
  onCleanup();
  gridId_ = gridId;
  config_ = qel::Tools->requireConfig("Ui/WorldMap/GridConfig")[gridId];
  mapNode_->setZ(int(config_.num("Zorder")));
  // A delay is kept only if an old map can stay visible meanwhile; an empty cell is built at once.
  if (map_ && delay > 0) pending_.push_back(qel::Tools->doLater(delay, [this] { resetMap(); }));
  else resetMap();
  // The surface hangs on the map, so it must come after resetMap(), which throws the old map away:
  // with a delay of 3 the map comes at frame 3 and the surface at 13.
  pending_.push_back(qel::Tools->doLater(delay > 0 ? delay + kSurfaceLater : kSurface, [this] { addSurface(); }));
}

void CBigMapMapCell::resetMap() {
  if (map_) map_->remove();
  const bool small = config_.num("bSmallCity") == 1;
  map_ = mapNode_->add(layouts::make(small ? "ui/WorldMapCity/smallCity" : "ui/WorldMapCity/bigCity"));
  arrange(*mapNode_);
  map_->setAnchor({0, 0});
  map_->setPosition({0, 0});
  mapNode_->setSize(map_->size());
  if (Node* mine = map_->find("ProjectNode_2")) mine->setVisible(config_.num("goldMine") > 0);
  const bool hasCity = config_.num("noCity") == 0;
  for (const char* name : {"city_btn", "gold_btn", "fief_btn"}) {
    auto* button = dynamic_cast<Button*>(map_->find(name));
    // A layout needn't have all three buttons; one that is absent is passed over.
    if (!button) continue;
    button->setVisible(hasCity);
    button->onClick([this, button] {
      // The view is looked up at the click, so one that is set after the map was built still takes
      // effect, and an unset one does nothing.
      if (const auto& view = button->name() == "fief_btn" ? fiefView : cityView) view(*button);
    });
  }
  if (auto* name = dynamic_cast<Text*>(map_->find("name"))) name->setText(config_.text("cityName"));
}

void CBigMapMapCell::addSurface() {
  if (map_) map_->add(layouts::make("ui/WorldMapCity/citySurface"))->setPositionFraction({0.5f, 0.75f});
}

// True for the cell that lies under the middle of the screen.
bool CBigMapMapCell::isWorkingMapNow() const {
  const Size screen = Director::get().visibleSize();
  return mapNode_->boundingBox().contains({screen.w / 2, screen.h / 2});
}

CBigMapMapCell* CBigMapMapCell::getMapAround(const std::string& direction) const {
  const auto found = around_.find(direction);
  return found == around_.end() ? nullptr : found->second;
}

void CBigMapMapCell::refreshAround() {
  const Vec2 here = mapNode_->position();
  // The old directions are thrown away and only the cells kept, since each gets its key from its
  // present position.
  for (auto& [old, cell] : std::exchange(around_, {})) {
    const Vec2 there = cell->mapNode_->position();
    const std::string up = there.y > here.y ? "up" : there.y < here.y ? "down" : "", side = there.x > here.x ? "right" : there.x < here.x ? "left" : "";
    // From (100, 100), a cell at (300, 200) is "up_right" and one at (300, 100) just "right". Two
    // cells in the same direction would share a key, and the later one would stay.
    around_[up.empty() || side.empty() ? up + side : up + "_" + side] = cell;
  }
}

void CBigMapMapCell::onCleanup() {
  for (auto& load : std::exchange(pending_, {})) qel::updater->remove(load);
}
