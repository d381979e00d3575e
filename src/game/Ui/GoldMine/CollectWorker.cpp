/*
 * Animates a worker on an endless round between a base and its mine. Construction picks both ends
 * and starts the first walk; each walk ends its action sequence by starting the opposite one, so
 * nothing outside has to drive it. Reaching the base also plays an unloading effect, which is
 * created once and then reused.
 */
#include "game/Ui/GoldMine/CollectWorker.h"

#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMine.h"
#include "game/Ui/GoldMine/Walking.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
namespace {
constexpr float kRaised = 60, kSecondsATile = 30, kInGuide = 5, kRest = 2;
}

CollectWorker::CollectWorker(int64_t basePoint, const CGoldMine& mine) : point_(basePoint), base_(goldMap->getTileCenterPosById(basePoint)) {
  const auto& tiles = mine.data->pointIds;
  // With three or more tiles the worker aims above the third one, with one or two at the first,
  // and with none at the base itself.
  const bool large = tiles.size() > 2;
  mine_ = goldMap->getTileCenterPosById(tiles.empty() ? basePoint : tiles[large ? 2 : 0]) + Vec2{0, large ? kRaised : 0};
  figure_ = goldMap->add(make<Skeleton>("effect_plist/goldMine_Worker_Skeleton", 0.5f), GOLD::MAP_ZORDER::TROOP);
  figure_->setSpeed(0.7f);
  walk(false);
}

CollectWorker::~CollectWorker() {
  // The figure's pending actions call back into this object, so the figure must go when the worker
  // does.
  for (auto* node : {&figure_, &unloading_})
    if (*node) (*node)->remove();
}

void CollectWorker::walk(bool home) {
  const Vec2 from = home ? mine_ : base_, to = home ? base_ : mine_;
  figure_->setPosition(from);
  figure_->setVisible(true);
  figure_->play(walkName(to - from) + (home ? "" : "_k"), true);
  // Time grows with distance: a way four tile widths long takes 120 seconds, but in the guide any
  // way takes five.
  const float seconds = BFreshGuide ? kInGuide : (to - from).length() * kSecondsATile / goldMap->tileSize().w;
  figure_->run(act::sequence({act::moveTo(seconds, to), act::call([this, home] {
    figure_->setVisible(false);
    // The first walk leads to the mine, so the guide hears of the first arrival there and of no
    // later one.
    if (!std::exchange(told_, true)) guide::ready();
    if (home) unload();
  }),
                              act::delay(kRest), act::call([this, home] { walk(!home); })}));
}

void CollectWorker::unload() {
  const auto tile = goldMap->getTileByIdAndLayer(point_, GOLD::MAP_LAYER::BUILDING);
  if (!unloading_ && tile) {
    unloading_ = goldMap->effect(*tile, "JinKuang_JinKuangXieZai", "animation", goldMap->tileMiddle(), 2);
    unloading_->setListener([shown = unloading_](const SkeletonEvent& event) {
      if (event.type == SkeletonEvent::Complete) shown->setVisible(false);
    });
  }
  if (!unloading_) return;
  unloading_->setVisible(true);
  unloading_->play("animation");
}
}  // namespace qel::ui
