/*
 * Flies a banner with a hero and his skill's name across the screen, then calls `then`. Both sides
 * have a panel of their own but share one set of moves, mirrored for the right.
 */
#include "game/Ui/War/CCombatSkillShow.h"

#include "engine/Director.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CHero.h"

namespace qel::ui {
CCombatSkillShow::CCombatSkillShow() {
  ui.infoPanel.Panel_L->setVisible(false);
  ui.infoPanel.Panel_R->setVisible(false);
}

void CCombatSkillShow::play(const CHero& hero, int64_t skillId, std::function<void()> then) {
  const auto fill = [&](auto& panel) {
    panel->setVisible(true);
    panel.namebkg.skill_name->setPicture(Tools->takeConfig("config/Data/hero/HeroSkill", skillId).text("skillPic") + ".png");
    panel.bkg.frame.head->setPicture(resHelper->getHeroRoundIcon(hero.data().heroId));
    panel.bkg.hero_name->setText(hero.name());
    panel.bkg.band->setSize({Director::get().visibleSize().w, panel.bkg.band->size().h});
    return std::array<Ref<Node>, 3>{panel, panel.bkg, panel.namebkg};
  };
  const bool left = hero.isAttackSide();
  const auto [panel, bkg, name] = left ? fill(ui.infoPanel.Panel_L) : fill(ui.infoPanel.Panel_R);

  const float width = Director::get().visibleSize().w, way = left ? 1 : -1;
  // In a width of 1000, at(480) is 480 for the left side and 520 for the right; at(-5 * width) is
  // -5000 or 6000, both off the screen.
  const auto at = [&](float x) { return left ? x : width - x; };  // from the side where it comes in
  const Vec2 band{at(480), 100}, plate{at(192), 20}, on{way * width, 0};
  bkg->setPosition({at(-5 * width), 100});
  name->setPosition({at(-1.5f * width), 20});
  // A banner still under way would pull against the new moves. Stopping it also drops its own
  // `then`.
  bkg->stopActions();
  name->stopActions();
  // One after the other; the name sets out when the hero has come, and leaves after him.
  bkg->run(act::sequence({act::moveTo(0.5f, band), act::delay(1), act::moveBy(0.25f, on)}));
  // The name takes 0.5 + 0.5 + 0.75 + 0.25 = 2 seconds and the hero 1.75, so hiding the panel and
  // going on hang on the name, which ends last.
  name->run(act::sequence({act::delay(0.5f), act::moveTo(0.5f, plate), act::delay(0.75f), act::moveBy(0.25f, on),
                           act::call([panel = panel] { panel->setVisible(false); }), act::call(std::move(then))}));
}
}  // namespace qel::ui
