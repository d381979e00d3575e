#pragma once
#include <vector>

#include "game/Tools/Table.h"
#include "layouts/parts/enemyGrid.h"

namespace qel::ui {
/// A hero of a computer player's line-up, and the cell on which he is seen: 1 to 9, three a row, his front row the lowest.
struct EnemyHero {
  int64_t npcHeroId;
  Row npc, kind;  // his rows of NPCHero and SysHero
  int cell;
};
/// Who stands in a row of NPCDefine, from its first place to its last.
std::vector<EnemyHero> enemyHeroes(int64_t npcId);
/// Shows them on the part `enemyGrid`.
void showEnemies(const config::parts::enemyGrid& grid, int64_t npcId);
}  // namespace qel::ui
