/*
 * Keeps the figures on screen in step with a troop that it shares with its owner by reference.
 * `refresh` first clears locked cells in the troop itself, then marks the cells, removes figures
 * of heroes who left, and makes or slides the rest. A drag moves just the figure; on release
 * `drop` changes the troop or calls back, and `refresh` then brings each figure to its cell. The
 * figures' touch handlers capture this object, so it must outlive them.
 */
#include "game/Ui/Comm/TroopGrid.h"

#include "engine/layout/Layouts.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "layouts/parts/troopFigure.h"

namespace qel::ui {
TroopGrid::TroopGrid(const config::parts::troopGrid& ui, Troop& troop, Figure figure) : ui(ui), troop_(troop), make_(std::move(figure)) {}

std::unique_ptr<Node> TroopGrid::standing(int64_t heroId) {
  auto node = layouts::make(config::parts::troopFigure::kLayout);
  auto figure = bound::as<config::parts::troopFigure>(*node);
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId);
  figure.model->add(CHeroModelNode::create(heroId, 0.7f));
  figure.name->setText(hero ? hero->config.sysHero.text("name") : "");
  figure.soldier->setPicture(resHelper->getArmyTypeIconByArmyEntId(hero ? int64_t(hero->armyEntId) : 0));
  return node;
}

// Reads the cell's box on screen, so the layout must be arranged first, as `refresh` does.
Vec2 TroopGrid::home(int cell) const {
  auto& ui = const_cast<config::parts::troopGrid&>(this->ui);
  const Rect box = ui.cell(cell)->worldBox();
  return ui.figures->nodeFromWorld(box.middle());
}

void TroopGrid::refresh() {
  troop_.leaveLocked();
  const auto places = troop_.places();
  const int64_t next = troop_.nextUnLock();
  arrange(*ui->parent());  // figures stand where the cells are
  for (int cell = 1; cell <= 9; cell++) {
    auto& node = ui.cell(cell);
    const bool usable = std::find(places.begin(), places.end(), cell) != places.end();
    const int64_t lock = troop_.lockLevel(cell);
    node.usable->setVisible(usable && !lock);
    // The NPC's cell is no place either, but isn't marked unusable for that.
    node.unusable->setVisible((!usable && cell != troop_.npcCell()) || lock);
    node.lock->setVisible(lock > 0);
    // With locks at 25, 25 and 30, both cells of 25 show the text. `next` is at least 1, so an
    // open cell with lock 0 doesn't match.
    node.lock.lockinfo->setVisible(lock == next);
    node.lock.lockinfo->setText("君主" + std::to_string(lock) + "级开启");
  }
  std::erase_if(figures_, [this](auto& entry) {
    const bool gone = !troop_.has(entry.first);
    if (gone) entry.second->remove();
    return gone;
  });
  for (int cell : places) {
    const int64_t hero = troop_.at(cell);
    if (!hero) continue;
    auto& figure = figures_[hero];
    // A new figure starts at its cell, so the slide below doesn't carry it across the grid.
    if (!figure) {
      figure = ui.figures->add(make_(hero));
      figure->setPosition(home(cell));
      figure->setTouch({.on = true});
      figure->setTouchHandler([this, hero](TouchPhase phase, const Touch& touch) { return drag(hero, phase, touch); });
    }
    figure->setZ(cell);  // those in front hide those behind
    // Undoes the hiding over `hiddenOver` during a drag.
    figure->setDrawn(true);
    figure->stopActions();
    figure->run(act::easeOut(act::moveTo(0.15f, home(cell)), 2));
  }
}

bool TroopGrid::drag(int64_t heroId, TouchPhase phase, const Touch& touch) {
  const auto figure = figures_[heroId];
  const auto over = [&](const Ref<Node>& node) { return node && node->hit(node->nodeFromWorld(touch.now)); };
  if (phase == TouchPhase::Began || phase == TouchPhase::Moved) {
    figure->stopActions();
    // Above the cells' 1 to 9, so the dragged figure covers the others.
    figure->setZ(10);
    figure->setPosition(ui.figures->nodeFromWorld(touch.now));
    figure->setDrawn(!over(hiddenOver));
  } else {
    // A cancelled touch skips the drop, and the figure just slides home.
    if (phase == TouchPhase::Ended) drop(heroId, touch.now);
    refresh();  // a figure that found no other place goes home
  }
  return true;
}

void TroopGrid::drop(int64_t heroId, Vec2 world) {
  const auto places = troop_.places();
  for (int cell = 1; cell <= 9; cell++) {
    const auto& node = ui.cell(cell);
    if (!node->hit(node->nodeFromWorld(world))) continue;
    // A cell that is no place still ends the search: the hero goes home and isn't thrown out.
    if (std::find(places.begin(), places.end(), cell) == places.end() || cell == troop_.cellOf(heroId)) return;
    if (const int64_t level = troop_.lockLevel(cell)) {
      CSystemTips::create("此位置" + std::to_string(level) + "级开启");
      return;
    }
    troop_.move(heroId, cell);
    // The troop has changed by now, but the figures follow after the callback.
    if (onMove) onMove();
    return;
  }
  if (onThrow) onThrow(heroId);
}
}  // namespace qel::ui
