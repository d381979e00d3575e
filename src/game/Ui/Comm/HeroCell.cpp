/*
 * Shows heroes on small cells, with picture, quality and troops looked up by the hero's id. A
 * record of the player's own hero goes through the function for a kind of hero, which resets the
 * cell, and then adds what only the record knows.
 */
#include "game/Ui/Comm/HeroCell.h"

#include "game/Data/CHeroInfo.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
std::string armySign(int64_t sysHeroId, int64_t armyEntId) {
  // 0 stands for no troops given; the hero's own kind is shown then.
  return armyEntId ? resHelper->getArmyTypeIconByArmyEntId(armyEntId) : resHelper->getArmyTypeIconBySysHeroId(sysHeroId);
}
}  // namespace

void showHead(const config::parts::heroHead& cell, int64_t sysHeroId, int64_t armyEntId) {
  cell->setPicture(resHelper->getHeroCommJueSeBkgIconByEvaluate72(Tools->takeConfig("config/Data/hero/SysHero", sysHeroId).num("evaluate")));
  cell.pic->setPicture(resHelper->getHeroListHeadIcon(sysHeroId));
  cell.type->setPicture(armySign(sysHeroId, armyEntId));
}

void showHero(const HeroCell& cell, int64_t sysHeroId, std::optional<int64_t> star, int64_t armyEntId) {
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", sysHeroId);
  cell.frame->setPicture(resHelper->getHeroCommJueSeBkgIconByEvaluate72(hero.num("evaluate")));
  cell.frame.head->setPicture(resHelper->getHeroListHeadIcon(sysHeroId));
  cell.frame.army->setPicture(armySign(sysHeroId, armyEntId));
  cell.name->setText(hero.text("name"));
  cell.name->setTextColor(resHelper->getFontRgbByEvaluate(hero.num("evaluate")));
  // Tests whether a value was given, not its size: star 0 still shows the panel.
  cell.frame.starPanel->setVisible(star.has_value());
  if (star) Tools->refreshStar(*star, int(*star) + 1, *cell.frame.starPanel);
  // Clears what an earlier hero may have left on the cell.
  cell.isfighting->setVisible(false);
}

void showHero(const HeroCell& cell, const data::CHeroInfo& hero) {
  showHero(cell, hero.sysHeroId, hero.star, hero.armyEntId);
  // Has to follow the call above, which hides this mark.
  cell.isfighting->setVisible(hero.bInFormation);
}
}  // namespace qel::ui
