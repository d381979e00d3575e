/*
 * Fills one row for each fate of the hero, in their stored order.
 */
#include "game/Ui/MainCity/Hero/FateTab.h"

namespace qel::ui {
void FateTab::refresh(const data::CHeroInfo& hero) {
  rows_.fill(hero.AllFates.size(), [&](FateRow& row, size_t i) { showFate(row, hero.AllFates[i], hero.sysHeroId); });
}
}  // namespace qel::ui
