/*
 * Sets two states of a hero side by side after he gained a star. Both columns go through the same
 * fill, each from its own copy of the hero, so they differ only where the data does; an animation
 * is then added to the panel.
 */
#include "game/Ui/MainCity/Hero/CHeroStarUp.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
// A template, so that each column can have a layout type of its own as long as the members match.
template <class Column> void fill(Column& column, const data::CHeroInfo& hero) {
  column.herobkg.bkg->setPicture(resHelper->getItemColorPic_small(hero.config.sysHero.num("evaluate")));
  column.herobkg.pic->setPicture(resHelper->getHeroListHeadIcon(hero.sysHeroId));
  Tools->refreshStar(hero.star, int(hero.star + 1), *column.starPanel);
  const std::pair<const char*, int64_t> values[] = {
      {"攻击", hero.viewPower}, {"体魄", hero.viewIntel}, {"防御", hero.viewSkill}, {"谋略", hero.viewStrategy}, {"统率", hero.viewLead}};
  // The layout counts its attribute lines from 1, the table from 0.
  for (int i = 0; i < 5; i++) {
    column.attr(i + 1).title->setText(values[i].first);
    column.attr(i + 1).num->setText(std::to_string(values[i].second));
  }
}
}  // namespace

CHeroStarUp::CHeroStarUp(const data::CHeroInfo& before, const data::CHeroInfo& after) {
  fill(ui.infoPanel.before, before);
  fill(ui.infoPanel.after, after);
  const auto light =
      ui.infoPanel->add(Tools->getAnimation("effect_plist/Wujiang_Shengxingchenggong.json", "effect_plist/Wujiang_Shengxingchenggong.atlas", "animation"));
  light->setPosition({ui.infoPanel->size().w / 2, ui.infoPanel->size().h});
}
}  // namespace qel::ui
