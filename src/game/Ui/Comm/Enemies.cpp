/*
 * Looks up the nine places of a computer player's line-up and shows the heroes found on a grid of
 * three by three cells.
 */
#include "game/Ui/Comm/Enemies.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/HeroCell.h"

namespace qel::ui {
std::vector<EnemyHero> enemyHeroes(int64_t npcId) {
  // Turns places into cells, front row lowest: the first place is cell 7, the fourth cell 4, the
  // ninth cell 3.
  constexpr int kCells[] = {7, 8, 9, 4, 5, 6, 1, 2, 3};
  const Row line = Tools->takeConfig("config/Data/battle/NPCDefine", npcId);
  std::vector<EnemyHero> heroes;
  for (int place = 0; place < 9; place++) {
    const auto id = line.num("heroId" + std::to_string(place + 1));
    const Row npc = Tools->takeConfig("config/Data/battle/NPCHero", id);
    const Row kind = Tools->takeConfig("config/Data/hero/SysHero", npc["sysHeroId"]);
    // A place without an id, or whose id lacks a row in either table, is left out.
    if (id && npc && kind) heroes.push_back({id, npc, kind, kCells[place]});
  }
  return heroes;
}

void showEnemies(const config::parts::enemyGrid& grid, int64_t npcId) {
  auto& cells = const_cast<config::parts::enemyGrid&>(grid);
  for (int i = 1; i <= 9; i++) {
    // Clears all nine cells first, or heroes of a line-up shown earlier would stay on places now
    // empty.
    cells.Panel_(i).hero->setVisible(false);
    cells.Panel_(i).useable->setVisible(false);
  }
  for (auto& enemy : enemyHeroes(npcId)) {
    auto& cell = cells.Panel_(enemy.cell);
    cell.useable->setVisible(true);
    cell.hero->setVisible(true);
    showHead(cell.hero, enemy.npc.num("sysHeroId"), enemy.npc.num("armyEntId"));
  }
}
}  // namespace qel::ui
