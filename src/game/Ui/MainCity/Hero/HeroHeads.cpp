/*
 * Fills the list of the player's heroes and marks the chosen one with a highlight and a moving
 * light. Cells carry the heroId as their tag, by which choose and heroOf find them again.
 */
#include "game/Ui/MainCity/Hero/HeroHeads.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
void HeroHeads::show(int64_t chosen, const std::function<bool(const data::CHeroInfo&)>& redPoint) {
  const auto& heros = KingData->heroSets->heros;
  cells_.fill(heros.size(), [&](HeroCell& cell, size_t i) {
    cell->tag = heros[i]->heroId;
    showHero(cell, *heros[i]);
    cell.redpoint->setVisible(redPoint(*heros[i]));
  });
  choose(chosen);
}

void HeroHeads::choose(int64_t heroId) {
  for (size_t i = 0; i < cells_.size(); i++) {
    auto& cell = cells_[i];
    const bool chosen = cell->tag == heroId;
    cell->setHighlighted(chosen);
    // chosen_ changes only at the chosen cell, so showing the same hero at the same place again
    // does not pull the list away from where the player scrolled. Of five cells the third is at 50
    // percent.
    if (const std::pair now{heroId, i};
        chosen && std::exchange(chosen_, now) != now && list_->reach().y > 0 && !list_->worldBox().contains(cell->worldBox().middle()))
      list_->jumpTo(100 * float(i) / float(cells_.size() - 1));
    if (!chosen || (light_ && light_->parent() == cell.get())) continue;
    if (light_) light_->remove();
    light_ = cell->add(Tools->getAnimation("effect_plist/Wujiang_Wujiangliuguang.json", "effect_plist/Wujiang_Wujiangliuguang.atlas", "animation"));
    light_->setPosition({0, cell->size().h / 2});
  }
}

int64_t HeroHeads::heroOf(const Button& sender) {
  for (auto& cell : cells_)
    if (cell == &sender) return cell->tag;
  return 0;
}
}  // namespace qel::ui
