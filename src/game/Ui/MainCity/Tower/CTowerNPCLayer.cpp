/*
 * Fills a window about one floor from the config tables alone, without asking the server. The
 * floor's Tower row leads by npcId to the team, and the team's heroId1 to heroId9 lead through
 * NPCHero to the heroes.
 */
#include "game/Ui/MainCity/Tower/CTowerNPCLayer.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
CTowerNPCLayer::CTowerNPCLayer(int64_t floor) {
  const Row tower = Tools->takeConfig("config/Data/main/Tower", floor), team = Tools->takeConfig("config/Data/battle/NPCDefine", tower.num("npcId"));
  auto& panel = ui.infoPanel;
  panel.title.num->setText(std::to_string(floor));
  panel.NPCpower->setText(team.text("combatPower"));
  panel.kingEXP->setText(tower.text("userExp"));
  for (int slot = 1; slot <= 9; slot++) {
    auto& cell = panel.heroPanel.Panel_(slot).picbkg;
    const Row enemy = Tools->takeConfig("config/Data/battle/NPCHero", team.num("heroId" + std::to_string(slot)));
    const Row hero = Tools->takeConfig("config/Data/hero/SysHero", enemy.num("sysHeroId"));
    // A slot without a SysHero row hides its whole cell.
    cell->setVisible(bool(hero));
    if (!hero) continue;
    for (auto& image : {Ref<Image>(cell), cell.pic, cell.soldier}) image->setKeepSize(true);
    // Background and portrait come from the hero's row, the troop icon from the enemy's.
    cell->setPicture(resHelper->getHeroCommJueSeBkgIconByEvaluate72(hero.num("evaluate")));
    cell.pic->setPicture(hero.text("picPath") + ".png");
    cell.soldier->setPicture(resHelper->getArmyTypeIconByArmyEntId(enemy.num("armyEntId")));
  }
}
}  // namespace qel::ui
